using System.Text;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.State;

namespace Zq.Boot;

/// <summary>
/// The character list shows the looks of worn items, which may differ from the items themselves. While a character plays,
/// the differences are remembered under its name, so that the list can show the icons of what is really worn.
/// </summary>
public static class SlotIcon
{
    private const double Interval = 2;

    private static readonly Dictionary<string, string> Written = [];
    private static double _next;

    public static string Key(string name) => "选角格子图示/" + name;

    /// <summary>Called every frame in the world; takes a snapshot every two seconds.</summary>
    public static void Remember(GameSession? s)
    {
        if (s?.World.Me is not { } me || Time.RealNow < _next) return;
        _next = Time.RealNow + Interval;
        if (me.Name.Length == 0) return;

        // "slot:shown:real;" for each slot that shows another item than the worn one
        var text = new StringBuilder();
        for (var slot = 0; slot < me.PaperdollDisplay.Length; slot++)
        {
            var shown = me.PaperdollDisplay[slot];
            if (shown != 0 && s.Inventory.Items.TryGetValue(s.World.My.PaperdollObjectId[slot], out var item) && item.ItemId != shown)
                text.Append($"{slot}:{shown}:{item.ItemId};");
        }
        var (key, value) = (Key(me.Name), text.ToString());
        if (Written.GetValueOrDefault(key) == value) return;
        Written[key] = value;
        Shell.Preferences.Set(key, value);
        Shell.Preferences.Flush();
    }

    /// <summary>A copy of a list character's equipment with the remembered items put in.</summary>
    public static int[] Real(string name, int[] paperdoll)
    {
        var real = paperdoll.ToArray();
        if (name.Length == 0) return real;
        foreach (var entry in Shell.Preferences.GetText(Key(name)).Split(';'))
            if (entry.Split(':') is [var a, var b, var c] && int.TryParse(a, out var slot) && int.TryParse(b, out var shown) && int.TryParse(c, out var item)
                && slot >= 0 && slot < real.Length && real[slot] == shown)
                real[slot] = item;
        return real;
    }

    static SlotIcon() => DataCaches.Register(all: Forget);

    private static void Forget()
    {
        Written.Clear();
        _next = 0;
    }
}
