using Zq.Net.Wire;

namespace Zq.State.Skills;

public static class AcquireSkillPackets
{
    /// <summary>The one list type whose rows, and whose request to learn, carry a field more.</summary>
    internal const int LongType = 3;

    /// <summary>
    /// 90  what a trainer teaches: D type, D count, then D skill, D level, D highest level, D sp, D requirement, for type 3
    /// also D -
    /// </summary>
    public static void List(PacketReader r, GameSession s)
    {
        var type = s.Learn.Type = r.ReadD();
        var count = r.ReadD();
        s.Learn.List.Clear();
        for (; count > 0; count--)
        {
            s.Learn.List.Add(new LearnRow(r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD()));
            if (type == LongType) r.Skip(4);
        }
        var wasOpen = s.Learn.Open;
        s.Learn.Open = true;
        s.Learn.Raise();
        if (!wasOpen) s.Learn.RaiseOpened();
    }

    /// <summary>91  what a skill costs: D skill, D level, D sp, D -, D count, then D -, D item id, Q count, D -</summary>
    public static void Info(PacketReader r, GameSession s)
    {
        (s.Learn.InfoId, s.Learn.InfoLevel, s.Learn.InfoSp) = (r.ReadD(), r.ReadD(), r.ReadD());
        r.Skip(4);
        var count = r.ReadD();
        s.Learn.InfoReq.Clear();
        r.ReadList(s.Learn.InfoReq, count, 0, static r =>
        {
            r.Skip(4);
            var item = (r.ReadD(), r.ReadQ());
            r.Skip(4);
            return item;
        });
        s.Learn.Raise();
    }

    /// <summary>94  the trainer has finished: no fields</summary>
    public static void Done(PacketReader r, GameSession s)
    {
        s.Learn.Open = false;
        s.Learn.Raise();
    }
}
