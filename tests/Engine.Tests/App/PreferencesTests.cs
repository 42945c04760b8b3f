/*
 * Takes preferences through restarts, a half-written file, two writers and a damaged file, using a
 * fresh temporary folder. A new Preferences on the same path stands for a restart, and Flush is
 * awaited before the file is read again.
 */
using Zq.Engine.Basics;

namespace Zq.Engine.Tests.App;

public class PreferencesTests
{
    [Fact]
    public async Task Values_survive_a_restart_a_crash_before_the_rename_and_a_broken_file()
    {
        var path = Path.Combine(Directory.CreateTempSubdirectory("zq-").FullName, "preferences.json");
        var first = new Preferences(path);
        first.Set("登录.服务器", "1,2,5");
        first.Set("快捷栏上锁", 1);
        await first.Flush();

        File.WriteAllText(path + ".new", "{\"登录.服务器\": \"1,");   // the crash: written half, never moved
        var second = new Preferences(path);
        Assert.Equal("1,2,5", second.GetText("登录.服务器"));
        Assert.Equal(1, second.GetInt("快捷栏上锁"));
        // The stored text is not a number, so the given default of 7 comes back.
        Assert.Equal(7, second.GetInt("登录.服务器", 7));
        second.Set("快捷栏上锁", 0);
        await second.Flush();
        Assert.Equal(0, new Preferences(path).GetInt("快捷栏上锁", 7));

        // The first instance still remembers 1 for the lock that the second has set to 0. The 0
        // must survive, so a flush may write just what its own instance changed.
        first.Set("第一个", 1);         // two games in one folder: neither takes away what the other has kept
        await first.Flush();
        second.Set("第二个", 2);
        await second.Flush();
        Assert.Equal((1, 2, 0), (new Preferences(path).GetInt("第一个"), new Preferences(path).GetInt("第二个"), new Preferences(path).GetInt("快捷栏上锁", 7)));

        for (var i = 0; i <= 200; i++)      // workers write while values change, and the last word counts
        {
            first.Set("第一个", i);
            if (i < 200) _ = first.Flush();
        }
        // Earlier flushes may still be running; once this one is awaited, the file must hold 200
        // and no older value.
        await first.Flush();
        Assert.Equal((200, 200), (first.GetInt("第一个"), new Preferences(path).GetInt("第一个")));

        File.WriteAllText(path, "not json");
        Assert.Equal("", new Preferences(path).GetText("登录.服务器"));
    }
}
