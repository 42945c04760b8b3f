/*
 * Keeps the list of letter contacts: a tap selects a name, and the buttons add the typed one or
 * remove the selected one.
 */
using Zq.State;
using Zq.State.Friends;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// The names that the player writes letters to.
public sealed partial class ExtraUi
{
    private string _contact = "";
    private string? _contactSel;

    private void DrawContacts(Panel panel, GameSession s)
    {
        using var w = Win(panel, 240, 300);
        if (!w.Shown) return;
        var (c, names) = (w.Content, s.Contacts.Names);
        // Looked up by name on each call, so the selection survives shifts in the list and becomes
        // -1 once the name is gone.
        var chosen = _contactSel == null ? -1 : names.IndexOf(_contactSel);
        if (List(c with { H = c.H - 56 }, names, ref panel.Scroll, chosen) is >= 0 and var tapped) _contactSel = names[tapped];

        _contact = TextBox.Draw(c.At(0, c.H - 50, c.W, 20), Prefix + "联络人", _contact, 16);
        if (ZqGui.Button(c.At(0, c.H - 26, 70, 22), "加入") && !string.IsNullOrWhiteSpace(_contact))
        {
            PostContactRequests.Add(s, _contact.Trim());
            _contact = "";
        }
        if (!ZqGui.Button(c.At(76, c.H - 26, 70, 22), "删除") || chosen < 0) return;
        // The request needs the name, so it goes out before the entry is taken from the session's
        // own list.
        PostContactRequests.Remove(s, names[chosen]);
        names.RemoveAt(chosen);
    }
}
