namespace Zq.State.Status;

public sealed class EtcStatus
{
}
