namespace Zq.State.Mail;

public sealed class MailState
{
}
