/*
 * Starts the screen that the configured mode selects and runs the loop until it ends; an exception
 * becomes a log entry, a message box and exit code 1.
 */
using Zq.Actor.Model;
using Zq.Boot;
using Zq.Engine.App;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Net;

try
{
    Console.OutputEncoding = System.Text.Encoding.UTF8;
    Log.OpenFile(Path.Combine(TestSettings.Root, "client.log"));
    TextLog.Folder = Path.Combine(TestSettings.Root, "Logs");
    Deployment.Read(TestSettings.Read(), Log.Error);
    var mode = TestSettings.Mode;
    if (mode == "game") Log.LeastOnConsole = LogLevel.Error;   // players look at the window
    using var stage = new Stage(Shell.Title, 1280, 720);
    Shell.Window = stage.Window;
    Shell.Quit = stage.Loop.Quit;
    AndroidBackKey.Install();
    if (!Screens.Start(mode)) throw new InvalidDataException($"测试设定.txt 的 mode 不对：{mode}");
    stage.Loop.Run();
    // Reached only when the loop returns normally; an exception skips it.
    Shell.Preferences.Flush().Wait();
    return 0;
}
catch (Exception e)
{
    Log.Error(e is NoWindowException ? e.Message : $"the game can't go on: {e}");
    // The stage is already disposed here: leaving the try ended its using.
    SdlWindow.Tell(Shell.Title, "游戏无法运行：" + e.Message);
    return 1;
}
finally
{
    Log.CloseFile();
}
