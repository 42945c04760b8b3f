using System.Text.RegularExpressions;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.Net.Login;
using Zq.Net.Wire;
using Zq.UI.Common;

namespace Zq.Boot;

// Account and password, and the exchange with the login server.
public sealed partial class GameScreen
{
    /// <summary>Seconds after which a server that doesn't answer is given up.</summary>
    private const double Patience = 10;

    private const string KnownServersKey = "登录.服务器", LoginBoxes = "登录.", AccountBox = "登录.帐号", PasswordBox = "登录.密码";

    private string _host = "127.0.0.1";
    private int _port = 2106;
    private string _account = "", _password = "";

    /// <summary>An exchange with the login server is under way.</summary>
    private bool _loggingIn;

    private GuiStyle? _loginTitle;

    private void ReadAccount(Dictionary<string, string>? settings)
    {
        if (settings != null)
        {
            _hostFromCfg = settings.TryGetValue("host", out var host);
            if (host != null) _host = host;
            if (int.TryParse(settings.GetValueOrDefault("port"), out var port)) _port = port;
            _account = settings.GetValueOrDefault("account", _account);
            _password = settings.GetValueOrDefault("password", _password);
        }
        if (_account.Length == 0) _account = TestSettings.DefaultAccount;
    }

    /// <summary>Back to the login, with the reason if there is one; the player can type the password at once.</summary>
    private void ShowLogin(string status = "")
    {
        _step = Step.Login;
        _status = status;
        if (!ZqGui.IsMobile) TextBox.Focus(_account.Length > 0 ? PasswordBox : AccountBox);   // a phone would open its keyboard
    }

    private void LoginGui()
    {
        BeginFrontScreen();
        var submitted = !_loggingIn && LoginKeys();
        var r = new Rect((ZqGui.ScreenW - 260) / 2, (ZqGui.ScreenH - 176) / 2 + 28, 260, 176);
        GameTitle(r.Y - 62);

        var inside = FrontWindow(r, Shell.Title);
        float x = inside.X + 14, w = inside.W - 28;
        ZqGui.Label(new Rect(x, inside.Y + 8, w, 14), "帐号");
        _account = TextBox.Draw(new Rect(x, inside.Y + 24, w, 20), AccountBox, _account, 16);
        ZqGui.Label(new Rect(x, inside.Y + 50, w, 14), "密码");
        _password = TextBox.Draw(new Rect(x, inside.Y + 66, w, 20), PasswordBox, _password, 16, password: true);
        submitted |= ZqGui.Button(new Rect(inside.X + (inside.W - 110) / 2, inside.Y + 96, 110, 24), _loggingIn ? "连线中 …" : "登录");
        if (submitted && !_loggingIn)
        {
            TextBox.Release(LoginBoxes);
            _ = Connect();
        }
        StatusBelow(r);
    }

    /// <summary>Tab goes to the other box; Return to a password that is still missing, else it logs in.</summary>
    private bool LoginKeys()
    {
        var toPassword = TextBox.IsActive(AccountBox);
        if (Keys.Pressed(Key.Tab, LoginBoxes)) TextBox.Focus(toPassword ? PasswordBox : AccountBox);
        else if (Keys.Return(LoginBoxes))
        {
            if (!toPassword || _password.Length > 0) return true;
            TextBox.Focus(PasswordBox);
        }
        return false;
    }

    private void GameTitle(float y)
    {
        _loginTitle ??= new GuiStyle(Skin.Label) { Align = Align.MiddleCenter, Bold = true };
        _loginTitle.FontSize = ZqGui.Px(34);
        var band = ZqGui.Scr(new Rect(0, y, ZqGui.ScreenW, 50));
        _loginTitle.TextColor = new Color(0, 0, 0, 0.85f);
        Gui.Label(band.Moved(3, 3), Shell.Title, _loginTitle);
        _loginTitle.TextColor = new Color(0.98f, 0.84f, 0.5f);
        Gui.Label(band, Shell.Title, _loginTitle);
    }

    /// <summary>Logs in and shows the servers. When none can be reached the player sees those of last time, all closed.</summary>
    private async Task Connect()
    {
        if (_loggingIn) return;
        _status = "连线中 …";
        _loggingIn = true;
        _step = Step.Connecting;
        var login = _login = new LoginClient();
        try
        {
            var servers = await Within(Patience, login.AuthenticateAsync(_host, _port, _account, _password, CancellationToken.None));
            Log.Info($"[登录] 服务器 {servers.Count} 个");
            RememberServers(servers);
            _servers = [.. servers.OrderBy(s => s.Id)];
            _status = "";
            _step = Step.Servers;
        }
        catch (LoginException e)
        {
            login.Dispose();
            ShowLogin("登录被拒：" + e.Message);
        }
        catch (Exception e)
        {
            Log.Warning("[登录] 连不上：" + NoIp(NetFailure.Text(e)));
            login.Dispose();
            if (_login == login) _login = null;
            _servers = KnownServers().ConvertAll(id => new ServerEntry { Id = id });
            _status = "";
            _step = Step.Servers;
        }
        finally
        {
            _loggingIn = false;
        }
    }

    /// <summary>The task's result, or a failure when it takes longer; what it still does then is nobody's business.</summary>
    private async Task<T> Within<T>(double seconds, Task<T> task)
    {
        var bell = new TaskCompletionSource();
        var clock = Scene.Routines.Start(Ring(), this);
        await Task.WhenAny(task, bell.Task);
        clock.Stop();
        if (task.IsCompleted) return await task;
        _ = task.ContinueWith(static t => t.Exception, TaskContinuationOptions.OnlyOnFaulted);
        throw new TimeoutException($"{seconds} 秒没回应");

        System.Collections.IEnumerator Ring()
        {
            try
            {
                yield return Wait.RealSeconds(seconds);
            }
            finally
            {
                bell.TrySetResult();
            }
        }
    }

    private static void RememberServers(List<ServerEntry> servers)
    {
        if (servers.Count == 0) return;
        Shell.Preferences.Set(KnownServersKey, string.Join(',', servers.Select(s => s.Id)));
        Shell.Preferences.Flush();
    }

    /// <summary>Ids of the servers of the last successful login, ascending; server 1 when there was none.</summary>
    internal static List<int> KnownServers()
    {
        var ids = new SortedSet<int>();
        foreach (var piece in Shell.Preferences.GetText(KnownServersKey).Split(','))
            if (int.TryParse(piece, out var id)) ids.Add(id);
        return ids.Count > 0 ? [.. ids] : [1];
    }

    /// <summary>Addresses of servers are not for the screen and the log.</summary>
    internal static string NoIp(string? text) => Addresses().Replace(text ?? "", "服务器");

    [GeneratedRegex(@"\[?\d{1,3}(\.\d{1,3}){3}\]?(:\d+)?")]
    private static partial Regex Addresses();
}
