using Zq.Net.Wire;

namespace Zq.State.Skills;

public static class SkillExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("49", Canceled);
        s.Bind("54", Launched);
        s.Bind("FA", ShortBuff);
        s.Bind("FE:004A", GroupReuse);
        s.Bind("FE:005F", BasicActions);
    }

    /// <summary>49</summary>
    public static void Canceled(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>54</summary>
    public static void Launched(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FA</summary>
    public static void ShortBuff(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:004A</summary>
    public static void GroupReuse(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:005F</summary>
    public static void BasicActions(PacketReader r, GameSession s) => throw new NotImplementedException();
}
