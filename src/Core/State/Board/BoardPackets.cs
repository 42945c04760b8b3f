using Zq.Net.Wire;

namespace Zq.State.Board;

public static class BoardPackets
{
    private const char Separator = '\u0008';

    /// <summary>
    /// 7B  the notice board: C shown, S x 8 links of the tabs, S content. The content is the kind of the part, the separator
    /// and the text; or the text alone, a whole page.
    /// </summary>
    public static void Show(PacketReader r, GameSession s)
    {
        var board = s.Board;
        var shown = r.ReadC() != 0;
        var links = new string[8];
        for (var i = 0; i < links.Length; i++) links[i] = r.ReadS();
        var content = r.ReadS();
        board.Links = links;
        var end = content.IndexOf(Separator);
        var (part, text) = end < 0 ? ("", content) : (content[..end], content[(end + 1)..]);
        if (part is not ("101" or "102")) s.Npc.Link.Answered();   // by the whole page
        if (!shown)
        {
            board.Hide();
            return;
        }

        switch (part)
        {
            case "101": // the first part of a page
                board.Begin();
                board.Add(text);
                break;
            case "102": // one in the middle
                board.Add(text);
                break;
            case "103": // the last
                board.Add(text);
                board.Done();
                break;
            case "1002": // plain text, its lines ended by the separator
                board.Begin();
                board.Add($"<html><body>{text.Replace($"{Separator}", "<br>")}</body></html>");
                board.Done();
                break;
            default:
                board.Begin();
                board.Add(text);
                board.Done();
                break;
        }
    }
}
