using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Zq.Sandbox.Servers;

/// <summary>One account with its characters, kept until the servers end.</summary>
public sealed class Account(string name, string password)
{
    public string Name => name;
    public string Password => password;
    public List<Character> Characters { get; } = [];
    public int LastServer { get; set; } = 1;
    public string? SecondPassword { get; set; }
    public int WrongEntries { get; set; }

    /// <summary>What the login server handed out last: LoginOk1, LoginOk2, PlayOk1, PlayOk2.</summary>
    public int[] Keys { get; private set; } = new int[4];

    public void NewKeys() => Keys = [.. Enumerable.Range(0, 4).Select(_ => RandomNumberGenerator.GetInt32(int.MaxValue))];
}

/// <summary>Whoever logs in first makes the account and its password. Some names are always refused.</summary>
public sealed class Accounts
{
    /// <summary>Name, reason code of the refusal.</summary>
    public static readonly Dictionary<string, int> Refused = new()
    {
        ["online"] = 7,
        ["full"] = 15,
        ["closed"] = 16,
        ["blocked"] = 22,
    };

    /// <summary>Is shown no licence: it gets the server list at once, and no login keys.</summary>
    public const string Unlicensed = "unlicensed";

    private readonly ConcurrentDictionary<string, Account> _byName = new();

    public Account? Find(string name) => _byName.GetValueOrDefault(name);

    /// <summary>0 when the account may come in, else the reason code.</summary>
    public int Login(string name, string password, out Account account)
    {
        account = _byName.GetOrAdd(name, static (name, password) => new Account(name, password), password);
        return Refused.TryGetValue(name, out var reason) ? reason : account.Password == password ? 0 : 2;
    }
}
