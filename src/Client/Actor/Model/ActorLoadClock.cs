using System.Diagnostics;

namespace Zq.Actor.Model;

/// <summary>What loading models has cost the main thread since the start: milliseconds, and with N the number of calls.</summary>
public static class ActorLoadClock
{
    internal static readonly Counter Npcs = new(), Races = new(), Armors = new(), Weapons = new();

    public static long Npc => Npcs.Milliseconds;
    public static long Race => Races.Milliseconds;
    public static long Armor => Armors.Milliseconds;
    public static long Weapon => Weapons.Milliseconds;
    public static int NpcN => Npcs.Calls;
    public static int RaceN => Races.Calls;
    public static int ArmorN => Armors.Calls;
    public static int WeaponN => Weapons.Calls;

    public static string Text => $"NPC 模型 {Npc} 毫秒／{NpcN} 次、种族模型 {Race}／{RaceN}、换装 {Armor}／{ArmorN}、武器 {Weapon}／{WeaponN}";

    internal sealed class Counter
    {
        private TimeSpan _total;

        public long Milliseconds => (long)_total.TotalMilliseconds;
        public int Calls { get; private set; }

        /// <summary>Counts one call, and the time until the answer is disposed.</summary>
        public Call Time() => new(this, Stopwatch.GetTimestamp());

        public readonly struct Call(Counter counter, long start) : IDisposable
        {
            public void Dispose()
            {
                counter._total += Stopwatch.GetElapsedTime(start);
                counter.Calls++;
            }
        }
    }
}
