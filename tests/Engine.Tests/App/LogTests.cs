/*
 * Logs to /dev/full, a Linux device that fails writes for lack of space, and expects no exception
 * to escape; elsewhere the test returns at once.
 */
using Zq.Engine.Basics;

namespace Zq.Engine.Tests.App;

public class LogTests
{
    [Fact]
    public void A_full_disk_fails_neither_a_line_nor_the_end()
    {
        if (!OperatingSystem.IsLinux()) return;
        Log.OpenFile("/dev/full");
        Log.Info("no room for this");
        Assert.Null(Record.Exception(Log.CloseFile));
    }
}
