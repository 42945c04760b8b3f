using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.Boot;

/// <summary>The list of what is installed, in the client data. All games in that folder share it.</summary>
internal sealed class InstalledPacks(string clientData)
{
    private static readonly JsonSerializerOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly string _file = Path.Combine(clientData, ".资料版本.json");
    private readonly Dictionary<string, string> _digests = [];

    public bool Has(Pack pack) => _digests.GetValueOrDefault(pack.Name) == pack.Sha;

    public void Forget() => _digests.Clear();

    /// <summary>Adds what other games have installed. An unreadable file only means that everything is fetched again.</summary>
    public void LoadState()
    {
        if (!File.Exists(_file)) return;
        try
        {
            if (MiniJson.Parse(File.ReadAllText(_file)) is not Dictionary<string, object?> map) return;
            foreach (var (name, digest) in map)
                if (digest is string text) _digests[name] = text;
        }
        catch (Exception e)
        {
            Log.Warning("[资料] .资料版本.json 读不了，全部重新核对：" + e.Message);
        }
    }

    /// <summary>One game at a time, or each would write over what the other has added.</summary>
    public void SaveState(Pack installed) => Unpacking.WhenFree(() =>
    {
        // For reading: the file belongs to whoever played first.
        using var turn = new FileStream(_file + ".lock", FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        LoadState();
        _digests[installed.Name] = installed.Sha;
        File.Delete(_file + ".new");   // SafeFile can't write over one that another user has left
        SafeFile.Write(_file, Encoding.UTF8.GetBytes(JsonSerializer.Serialize(_digests, Plain)));
    });
}
