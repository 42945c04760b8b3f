namespace Zq.UI.Common;

/// <summary>
/// Notices that a list is not the one of the last pass: the server has sent it anew, or it is another tab's or another
/// session's.
/// </summary>
public struct Refill
{
    private object? _list;
    private int _serial;

    public bool Happened(object list, int serial)
    {
        if (ReferenceEquals(list, _list) && serial == _serial) return false;
        (_list, _serial) = (list, serial);
        return true;
    }
}
