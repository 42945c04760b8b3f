using Zq.Net.Wire;

namespace Zq.State.Screen;

public static class ScreenPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("EB", ObserveStart);
        s.Bind("EC", ObserveEnd);
        s.Bind("F7", CameraMode);
        s.Bind("FE:0099", Movie);
        s.Bind("FE:005C", Scene);
        s.Bind("E2", Calculator);
        s.Bind("EA", TownMap);
        s.Bind("A3", MiniMap);
        s.Bind("B0", PlacedText);
        s.Bind("FE:0067", Trace);
        s.Bind("FE:0011", Shapes);
        s.Bind("FE:008C", Territory);
        s.Bind("DB", Snoop);
        s.Bind("FC", PetitionVote);
    }

    /// <summary>EB  the player observes from elsewhere: D x, D y, D z</summary>
    public static void ObserveStart(PacketReader r, GameSession s) => Observe(r, s, true);

    /// <summary>EC  the player is back: D x, D y, D z</summary>
    public static void ObserveEnd(PacketReader r, GameSession s) => Observe(r, s, false);

    private static void Observe(PacketReader r, GameSession s, bool on)
    {
        (s.Screen.ObsX, s.Screen.ObsY, s.Screen.ObsZ) = (r.ReadD(), r.ReadD(), r.ReadD());
        s.Screen.RaiseObserve(on);
    }

    /// <summary>F7  camera mode: D mode</summary>
    public static void CameraMode(PacketReader r, GameSession s)
    {
        s.Screen.CameraMode = r.ReadD();
        s.Screen.Raise();
    }

    /// <summary>FE:0099  plays a movie: D movie</summary>
    public static void Movie(PacketReader r, GameSession s) => s.Screen.RaiseMovie(r.ReadD());

    /// <summary>FE:005C  a scene begins: no fields</summary>
    public static void Scene(PacketReader r, GameSession s) => s.Screen.RaiseScene();

    /// <summary>E2  opens a calculator: D id</summary>
    public static void Calculator(PacketReader r, GameSession s) => s.Screen.RaiseCalc(r.ReadD());

    /// <summary>EA  opens the map of a town: S texture, D x, D y</summary>
    public static void TownMap(PacketReader r, GameSession s)
    {
        s.Screen.TownMapTexture = r.ReadS();
        (s.Screen.TownMapX, s.Screen.TownMapY) = (r.ReadD(), r.ReadD());
        s.Screen.RaiseTownMap();
    }

    /// <summary>A3  opens the small map: D map, then C period where the server sends it</summary>
    public static void MiniMap(PacketReader r, GameSession s)
    {
        s.Screen.MiniMapId = r.ReadD();
        s.Screen.MiniMapPeriod = r.Remaining >= 1 ? r.ReadC() : 0;
        s.Screen.RaiseMiniMap();
    }

    /// <summary>B0  places a text on the screen or takes it away: C id, C show, C font size (signed), D x, D y, D colour, S text</summary>
    public static void PlacedText(PacketReader r, GameSession s)
    {
        var text = new SpecialText(r.ReadC(), r.ReadC() != 0, (sbyte)r.ReadC(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadLabel());
        if (text.Show) s.Screen.Texts[text.Id] = text;
        else s.Screen.Texts.Remove(text.Id);
        s.Screen.Raise();
    }

    /// <summary>FE:0067  a path: H -, D -, H count, then D x, D y, D z</summary>
    public static void Trace(PacketReader r, GameSession s)
    {
        r.Skip(6);
        var count = r.ReadH() & 0xFFFF;
        s.Screen.Trace.Clear();
        r.ReadList(s.Screen.Trace, count, 12, static r => (r.ReadD(), r.ReadD(), r.ReadD()));
        s.Screen.Raise();
    }

    /// <summary>
    /// FE:0011  shapes in the world: S name, D x 5 -, D count, then C kind, S name, D red, D green, D blue, D name coloured,
    /// D x, D y, D z, and of a line (kind 2) D x, D y, D z of its end
    /// </summary>
    public static void Shapes(PacketReader r, GameSession s)
    {
        s.Screen.PrimitiveName = r.ReadS();
        r.Skip(20);
        var count = r.ReadD();
        s.Screen.Primitives.Clear();
        r.ReadList(s.Screen.Primitives, count, 1, static r =>
        {
            var shape = new PrimitiveShape
            {
                Kind = r.ReadC(),
                Name = r.ReadS(),
                R = r.ReadD(),
                G = r.ReadD(),
                B = r.ReadD(),
                NameColored = r.ReadD() != 0,
                X = r.ReadD(),
                Y = r.ReadD(),
                Z = r.ReadD(),
            };
            if (shape.Kind == PrimitiveShape.Line) (shape.X2, shape.Y2, shape.Z2) = (r.ReadD(), r.ReadD(), r.ReadD());
            return shape;
        });
        s.Screen.Raise();
    }

    /// <summary>FE:008C  the outline of a territory: D count, D lowest z, D highest z, then D x, D y</summary>
    public static void Territory(PacketReader r, GameSession s)
    {
        var count = r.ReadD();
        (s.Screen.TerritoryMinZ, s.Screen.TerritoryMaxZ) = (r.ReadD(), r.ReadD());
        s.Screen.Territory.Clear();
        r.ReadList(s.Screen.Territory, count, 8, static r => (r.ReadD(), r.ReadD()));
        s.Screen.Raise();
    }

    /// <summary>DB  a line of somebody's chat: D -, S whose, D -, D channel, S speaker, S text</summary>
    public static void Snoop(PacketReader r, GameSession s)
    {
        r.Skip(4);
        var target = r.ReadS();
        r.Skip(4);
        s.Screen.AddSnoop(new SnoopLine(r.ReadD(), target, r.ReadS(), r.ReadS()));
    }

    /// <summary>FC  asks how a petition was handled: no fields</summary>
    public static void PetitionVote(PacketReader r, GameSession s) => s.Screen.RaisePetition();
}
