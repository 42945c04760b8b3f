namespace Zq.Net.Login;

/// <summary>A refused or malformed login exchange; the message is shown to the player as it is.</summary>
public sealed class LoginException(string message, int reason = -1) : Exception(message)
{
    /// <summary>The server's reason code, -1 when it gave none.</summary>
    public int Reason => reason;
}

public static class LoginReasons
{
    public static string Text(int code) => code switch
    {
        1 => "系统错误，请稍后再登录",
        2 => "帐号或密码错误",
        4 => "存取失败，请稍后再试",
        5 => "帐号资料有误",
        7 => "帐号已在使用中",
        15 => "服务器人满",
        16 => "服务器维护中",
        20 => "系统错误",
        21 => "存取失败",
        22 => "这个 IP 被限制",
        35 => "不允许多开",
        _ => "其他原因",
    };
}
