/*
 * Runs the updater against a small server on this machine and checks what is asked for, what ends
 * up on disk and what the player is told. Offer writes packs and their list into the server's
 * folder, Spoil makes the server misbehave for a pack, and Update drives one run to its end. The
 * updater's routines move only when Until steps them, and the engine's clock is pushed forward so
 * that pauses cost little real time. Counts in the server's request log show whether something was
 * fetched again.
 */
using System.IO.Compression;
using System.Text.Json.Nodes;
using Zq.Boot;
using Zq.Engine.Scenes;
using Zq.Sandbox.Content;

namespace Zq.Client.Tests.Boot;

/// <summary>Downloads over a real connection, and all that can go wrong with them.</summary>
public sealed class ContentUpdaterTests : IDisposable
{
    /// <summary>
    /// The name of the base pack has a blank and the signs #, + and %, which must be escaped in an
    /// address to reach the server whole.
    /// </summary>
    private const string Base = "界面 #1+%.zip", Rest = "音乐.zip";

    private readonly string _root = Directory.CreateTempSubdirectory("zq-content").FullName;
    private readonly ContentServer _server;
    private readonly Routines _routines = new();
    /// <summary>
    /// The engine's clock as it was before the test. The constructor puts one in its place that
    /// adds _skipped, and Dispose puts this one back.
    /// </summary>
    private readonly Func<double> _clock = Engine.Basics.Time.Source;
    private double _skipped;

    public ContentUpdaterTests()
    {
        Directory.CreateDirectory(Path.Combine(_root, "packs"));
        // Fixed seed, so each test gets the same bytes. The size leaves room to break a download
        // off in the middle.
        var noise = new byte[300_000];
        new Random(1).NextBytes(noise);
        Offer((Base, true, [("UI/a.png", noise), ("UI/b.png", [1])]), (Rest, false, [("music/song.ogg", noise)]));
        _server = new ContentServer(_root);
        Engine.Basics.Time.Source = () => _clock() + _skipped;
    }

    public void Dispose()
    {
        // The time source is static, so it would go on affecting whatever runs later. The server
        // is stopped before its folder is deleted.
        Engine.Basics.Time.Source = _clock;
        _server.Dispose();
        TempFolder.Delete(_root);
    }

    /// <summary>
    /// Lies one level below "game", since the updater keeps its unfinished downloads in a folder
    /// beside it. It doesn't exist until a run or a test makes it.
    /// </summary>
    private string Data => Path.Combine(_root, "game", "ClientData");
    private string Installed(string path) => Path.Combine(Data, path);

    /// <summary>
    /// Replaces the list as a whole: a pack that isn't named in the call is no longer offered,
    /// though its file stays in the folder. The order of the arguments is the order in the list.
    /// </summary>
    private void Offer(params (string Name, bool Base, (string Path, byte[] Content)[] Files)[] packs)
    {
        var list = new JsonArray();
        foreach (var (name, isBase, files) in packs)
        {
            var path = Path.Combine(_root, "packs", name);
            File.Delete(path);
            // The zip has to be closed before Entry looks at it, because the directory at its end
            // is written only then. Create refuses a file that exists, hence the Delete above.
            using (var zip = ZipFile.Open(path, ZipArchiveMode.Create))
                foreach (var (file, content) in files)
                    using (var entry = zip.CreateEntry(file, CompressionLevel.NoCompression).Open()) entry.Write(content);
            list.Add(SamplePacks.Entry(path, isBase));
        }
        File.WriteAllText(Path.Combine(_root, SamplePacks.List), new JsonObject { ["packs"] = list }.ToJsonString());
    }

    /// <summary>One run to its end; pauses between attempts pass at once.</summary>
    private ContentUpdater Update(ContentUpdater? updater = null)
    {
        // A new updater stands for a new start of the game and knows only what is on disk; handing
        // one in stands for a retry. The log is cleared first, so counts are for this run alone.
        updater ??= new ContentUpdater(_server.Address, Data);
        _server.Requests.Clear();
        var run = _routines.Start(updater.Run());
        Until(() => run.Done);
        return updater;
    }

    private void Until(Func<bool> reached)
    {
        // A round gives 0.05 seconds to the engine's clock and about a millisecond of real time to
        // the connection. The limit of 20,000 rounds is 1000 skipped seconds; then the assertion
        // fails instead of hanging.
        for (var i = 0; i < 20_000 && !reached(); i++)
        {
            _skipped += 0.05;
            _routines.Step();
            Thread.Sleep(1);
        }
        Assert.True(reached());
    }

    [Fact]
    public void OnlyWhatIsNewIsFetched()
    {
        var first = Update();
        Assert.Equal((UpdateState.Ready, 0, 0), (first.State, first.RestLeft, first.RestFailed));
        Assert.Equal(300_000, new FileInfo(Installed("music/song.ogg")).Length);
        // The list and two packs. A second run with nothing new asks for the list only.
        Assert.Equal(3, _server.Requests.Count);

        Update();
        Assert.Single(_server.Requests);

        // What a pack brings unchanged isn't new to anybody.
        var song = Installed("music/song.ogg");
        var written = File.GetLastWriteTimeUtc(song);
        Offer((Rest, false, [("music/song.ogg", File.ReadAllBytes(song)), ("music/other.ogg", [1])]));
        Update();
        // The pack itself is new and gets fetched, but the song in it has the same bytes and keeps
        // its time of writing.
        Assert.Equal((true, written), (File.Exists(Installed("music/other.ogg")), File.GetLastWriteTimeUtc(song)));

        Offer((Base, true, [("UI/b.png", [2])]), (Rest, false, [("music/song.ogg", [])]));
        Update();
        Assert.Equal([2], File.ReadAllBytes(Installed("UI/b.png")));
        // The new base pack no longer has a.png. Files that a pack drops stay installed.
        Assert.True(File.Exists(Installed("UI/a.png")));
        Assert.Empty(Directory.GetFiles(Path.Combine(_root, "game", "下载暂存")));
    }

    /// <summary>Only Windows minds a reader.</summary>
    [Fact]
    public void AFileThatIsBeingReadIsReplacedAfterIt()
    {
        Update();
        Offer((Rest, false, [("music/song.ogg", [7])]));
        using var reader = File.OpenRead(Installed("music/song.ogg"));
        // Closes the reader after a real second, while Update is still at work. Until then Windows
        // refuses to replace the file, so the updater has to keep trying without counting the pack
        // as failed.
        using var read = new Timer(_ => reader.Dispose(), null, 1000, Timeout.Infinite);
        Assert.Equal(0, Update().RestFailed);
        Assert.Equal([7], File.ReadAllBytes(Installed("music/song.ogg")));
    }

    /// <summary>The attempts go on where the last one ended, or from the start, as the first bytes of the requests show.</summary>
    [Theory]
    [InlineData("0 half", Mischief.Cut)]
    [InlineData("0 half", Mischief.Silence)]
    [InlineData("0 half 0", Mischief.Cut, Mischief.IgnoreRange)]
    [InlineData("0 0", Mischief.Error)]
    [InlineData("0 0 0", Mischief.WrongDigest, Mischief.WrongDigest)]
    public void AFailedDownloadIsTriedAgain(string from, params Mischief[] kinds)
    {
        _server.Spoil(Base, kinds);
        var updater = new ContentUpdater(_server.Address, Data);
        if (kinds.Contains(Mischief.Silence)) updater.Silence = 2;   // real seconds: only here, or a busy machine counts as a silent server
        Assert.Equal(UpdateState.Ready, Update(updater).State);
        Assert.Equal(300_000, new FileInfo(Installed("UI/a.png")).Length);
        // A line in the log is the pack's name, a blank and the first byte asked for.
        var asked = _server.Requests.Where(r => r.StartsWith(Base)).Select(r => r.EndsWith(" 0") ? "0" : "half");
        Assert.Equal(from, string.Join(' ', asked));
    }

    [Fact]
    public void ThreeFailuresOfABasePackEndTheRunAndARetryGoesOn()
    {
        // Three errors use up the attempts for a base pack. The same updater is then run again,
        // and the tuple reads Error after that run, when it must be empty.
        _server.Spoil(Base, Mischief.Error, Mischief.Error, Mischief.Error);
        var updater = Update();
        Assert.Equal((UpdateState.Failed, $"下载失败：{Base}：HTTP 500"), (updater.State, updater.Error));
        Assert.Equal((UpdateState.Ready, ""), (Update(updater).State, updater.Error));
    }

    /// <summary>The line breaks: each pack has its turn, and those that failed have another one later.</summary>
    [Fact]
    public void AnotherPackThatFailsComesInTheNextRound()
    {
        const string Last = "声音.zip";
        Offer((Base, true, [("UI/b.png", [1])]), (Rest, false, [("music/song.ogg", [1])]), (Last, false, [("Sounds/a.ogg", [1])]));
        _server.Spoil(Rest, Mischief.Error, Mischief.Error);
        var updater = new ContentUpdater(_server.Address, Data);
        var run = _routines.Start(updater.Run());
        Until(() => updater.RestLeft == 1);
        Assert.Equal((true, $"{Rest}：HTTP 500"), (updater.Background, updater.Error));
        Until(() => run.Done);
        Assert.Equal((0, 0), (updater.RestLeft, updater.RestFailed));
        // Skips the list and the base pack and cuts off the " 0". The failed pack waits until the
        // last one has had its turn; its second error is followed by one more try.
        Assert.Equal([Rest, Last, Rest, Rest], _server.Requests.Skip(2).Select(r => r[..^2]));
        Assert.True(File.Exists(Installed("music/song.ogg")));
    }

    [Fact]
    public void APackThatCanNotBeUnpackedIsKept()
    {
        Directory.CreateDirectory(Data);
        // A file with the folder's name keeps the pack from being unpacked. It is deleted during
        // the run, and the count of 3 shows that the downloaded pack was used again and not
        // fetched twice.
        File.WriteAllText(Installed("music"), "in the way of a folder");
        var updater = new ContentUpdater(_server.Address, Data);
        var run = _routines.Start(updater.Run());
        Until(() => updater.Error != "");
        File.Delete(Installed("music"));
        Until(() => run.Done);
        Assert.True(File.Exists(Installed("music/song.ogg")));
        Assert.Equal(3, _server.Requests.Count);
    }

    [Fact]
    public void TwoGamesInOneFolderShareTheirPacks()
    {
        ContentUpdater one = new(_server.Address, Data), other = new(_server.Address, Data);
        var runs = new[] { one, other }.Select(u => _routines.Start(u.Run())).ToArray();
        Until(() => runs.All(r => r.Done));
        Assert.Equal((UpdateState.Ready, UpdateState.Ready, 0, 0), (one.State, other.State, one.RestFailed, other.RestFailed));

        // Both know the list before either has brought one of its packs.
        Offer((Base, true, [("UI/b.png", [2])]), (Rest, false, [("music/song.ogg", [2])]));
        var packs = PackList.ParseManifest(File.ReadAllText(Path.Combine(_root, SamplePacks.List))).Packs;
        _server.Requests.Clear();
        // Each game brings one pack and then asks for the one that the other has brought. Two
        // requests instead of four show that it was found; the single request of the run after
        // that shows that the record of installed packs holds both.
        foreach (var (game, pack) in new[] { (one, packs[0]), (other, packs[1]), (one, packs[1]), (other, packs[0]) })
        {
            var done = false;
            _routines.Start(game.Fetch(pack, ok => done = ok));
            Until(() => done);
        }
        Assert.Equal(2, _server.Requests.Count);
        Update();
        Assert.Single(_server.Requests);
    }

    /// <summary>The first has unpacked a pack, and stands before the list of what is installed.</summary>
    [Fact]
    public void ASecondGameWaitsUntilTheListIsWritten()
    {
        Directory.CreateDirectory(Data);
        ContentUpdater one = new(_server.Address, Data), other = new(_server.Address, Data);
        Routine[] runs;
        // Holds the lock as another process would, so the first game can unpack but not write its
        // record. The folder must exist before, which is why the test makes it.
        using (new FileStream(Installed(".资料版本.json.lock"), FileMode.Create, FileAccess.Write, FileShare.None))
        {
            var first = _routines.Start(one.Run());
            Until(() => File.Exists(Installed("UI/b.png")));
            // Real time, as the skipped clock doesn't hurry work on the disk.
            Thread.Sleep(300);
            runs = [first, _routines.Start(other.Run())];
            Until(() => other.CurrentBytes > 0);
            Assert.True(other.WaitsForOther);
        }
        Until(() => runs.All(r => r.Done));
        Assert.Equal((UpdateState.Ready, UpdateState.Ready), (one.State, other.State));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnotherPackThatTheServerDoesNotHaveWaitsForTheNextStart(bool gone)
    {
        var (pack, aside) = (Path.Combine(_root, "packs", Rest), Path.Combine(_root, "aside"));
        if (gone) File.Move(pack, aside);
        else _server.Spoil(Rest, Mischief.WrongDigest);
        var updater = Update();
        // Ready, since the base pack is there. One request each for the list and the two packs: a
        // missing pack or a wrong digest isn't tried again in this run when the pack is no base
        // pack.
        Assert.Equal((UpdateState.Ready, 0, 1, 3), (updater.State, updater.RestLeft, updater.RestFailed, _server.Requests.Count));
        Assert.False(File.Exists(Installed("music/song.ogg")));
        if (gone) File.Move(aside, pack);
        Assert.Equal(0, Update().RestFailed);
        Assert.True(File.Exists(Installed("music/song.ogg")));
    }

    /// <summary>
    /// The first two fail while the list is read, the others at the pack, and the message says
    /// which. "../a" is refused for its name, before it can become a path.
    /// </summary>
    [Theory]
    [InlineData("<html>", "资料清单读不了：不是 JSON")]
    [InlineData("{\"packs\":[{\"name\":\"a\",\"size\":1}]}", "资料清单读不了：a 没有 sha256")]
    [InlineData("{\"packs\":[{\"name\":\"../a\",\"sha256\":\"00\",\"size\":1,\"base\":true}]}", "下载失败：../a：名字不能当档名")]
    [InlineData("{\"packs\":[{\"name\":\"none.zip\",\"sha256\":\"00\",\"size\":1,\"base\":true}]}", "下载失败：none.zip：HTTP 404")]
    public void ABadListIsRefusedWithItsReason(string list, string error)
    {
        File.WriteAllText(Path.Combine(_root, SamplePacks.List), list);
        var updater = Update();
        Assert.Equal((UpdateState.Failed, error), (updater.State, updater.Error));
    }

    [Fact]
    public void NothingIsWrittenOutsideTheClientData()
    {
        Offer((Base, true,
        [
            ("../out.txt", [1]), ("/abs.txt", [1]), ("C:\\drive.txt", [1]), ("a\\..\\..\\up.txt", [1]), ("UI\\in.txt", [1]), ("UI/in.txt", [2]),
        ]));
        Assert.Equal(UpdateState.Ready, Update().State);
        // Looks from "game" down, one level above the data, where "../out.txt" would land. Such
        // entries are left out and the pack still counts as installed; a backslash parts folders
        // like a slash, so both in.txt are one file.
        Assert.Equal(["in.txt"], Directory.GetFiles(Path.Combine(_root, "game"), "*.txt", SearchOption.AllDirectories).Select(Path.GetFileName));
        Assert.Equal([2], File.ReadAllBytes(Installed("UI/in.txt")));   // of two entries for one file the later one
    }

    [Fact]
    public void WithoutAServerTheReasonIsShown()
    {
        // Dispose runs again after the test, so the server has to bear a second call.
        _server.Dispose();
        var updater = Update();
        Assert.Equal((UpdateState.Failed, "连不上资料伺服器（对方没有开）"), (updater.State, updater.Error));
    }

    [Theory]
    [InlineData("mark", "")]
    [InlineData("longer", "伺服器送来的资料太大")]
    [InlineData("no zip", "压缩包坏了")]
    [InlineData("no scheme", "网址不对")]
    public void OddServersAreMetWithWordsThatAPlayerReads(string oddity, string error)
    {
        var (list, pack) = (Path.Combine(_root, SamplePacks.List), Path.Combine(_root, "packs", Base));
        // A byte order mark before the JSON must not disturb the reading.
        if (oddity == "mark") File.WriteAllText(list, File.ReadAllText(list), new System.Text.UTF8Encoding(true));
        // The list was written before, so the file is now 200,000 bytes longer than it promises.
        if (oddity == "longer") File.AppendAllBytes(pack, new byte[200_000]);
        if (oddity == "no zip")
        {
            File.WriteAllText(pack, "something else");
            // The entry is made again to fit the new content; with the old one the download would
            // fail before anybody tried to unpack it.
            File.WriteAllText(list, new JsonObject { ["packs"] = new JsonArray(SamplePacks.Entry(pack, true)) }.ToJsonString());
        }
        var updater = Update(oddity == "no scheme" ? new ContentUpdater(_server.Address["http://".Length..], Data) : null);
        Assert.Equal(error == "" ? UpdateState.Ready : UpdateState.Failed, updater.State);
        Assert.Contains(error, updater.Error);
        // No leftovers after a failure either.
        Assert.Empty(Directory.GetFiles(Path.Combine(_root, "game", "下载暂存")));
    }
}
