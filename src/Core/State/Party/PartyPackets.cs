using Zq.Net.Wire;

namespace Zq.State.Party;

public static class PartyPackets
{
    /// <summary>4E</summary>
    public static void All(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>4F</summary>
    public static void Add(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>50</summary>
    public static void DeleteAll(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>51</summary>
    public static void Delete(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>52</summary>
    public static void Update(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>39</summary>
    public static void Ask(PacketReader r, GameSession s) => throw new NotImplementedException();
}
