/*
 * Keeps at most one pet or summon beside each player and carries out its orders. Register makes a
 * single PetScene whose handlers share _out; Call puts an entry there and Dismiss removes it.
 * Orders go through Order, which finds the player's Pet and hands it to a static method such as
 * Attack, Fetch or Use. Advance runs every 500 ms to spend the feeding gauge, bring strays back
 * and report the state.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Whistles call pets and skills call summons. They follow, fight and fetch; a pet keeps its bag while it is away.</summary>
public sealed class PetScene
{
    private const int Keeper = 1017, FirstWhistle = 985, FirstPet = 3001, FirstCall = 370, FirstSummon = 3201, Food = 981, Fangs = 990;
    private const int Heel = 45, Lost = 1500, Bond = 373, Bite = 16, Ward = 1040;

    /// <summary>
    /// Keyed weakly by character, so a bag lasts as long as its Character object and outlives each
    /// Pet that uses it. Summons get no entry here.
    /// </summary>
    private static readonly ConditionalWeakTable<Character, List<Item>> Bags = [];

    private readonly Dictionary<Player, Pet> _out = [];

    public static void Register(SceneTable on)
    {
        var scene = new PetScene();
        // Whistles and pets are numbered in parallel: whistle 986 gives 3001 + 986 - 985 = 3002.
        on.Use(ItemKind.PetWhistle, (p, whistle) => scene.Call(p, FirstPet + whistle.Kind.Id - FirstWhistle));
        for (var i = 0; i < 3; i++)
        {
            // A copy for the lambda to capture. The loop variable is shared by all rounds and
            // would be 3 by the time a skill is used.
            var summon = FirstSummon + i;
            on.Effect(FirstCall + i, p => scene.Call(p, summon));
        }
        on.Command("pet", (p, text) => scene.Call(p, Named(text, NpcKind.Pet) ?? FirstPet));
        on.Command("summon", (p, text) => scene.Call(p, Named(text, NpcKind.Summon) ?? FirstSummon));
        on.Offer(Keeper, "借我一只宠物", "pet");
        on.Every(500, scene.Advance);
        on.Leaving(p => scene.Dismiss(p));

        // The pet is looked up when the action arrives, not when it is registered, so an order
        // reaches whichever one is out then.
        Action<Player> With(Action<Player, Pet> act) => p => scene.Order(p, act);
        (int[] Actions, Action<Player, Pet> Act)[] orders =
        [
            ([200, 220], Attack), ([201, 221], Stop), ([202, 222], Follow), ([203], Fetch), ([204, 223], (p, pet) => scene.Dismiss(p)),
            ([205, 224], Maul), ([225], Guard),
        ];
        foreach (var (actions, act) in orders)
            foreach (var action in actions) on.Action(action, With(act));
        on.Effect(Bond, With((p, pet) => HealthScene.Restore(p.World, pet.Body, hp: pet.Body.MaxHp / 2)));
        on.Packet("95", (p, r) => scene.Order(p, (p, pet) => Give(p, pet, r.ReadD(), r.ReadQ())));
        on.Packet("2C", (p, r) => scene.Order(p, (p, pet) => Take(p, pet, r.ReadD(), r.ReadQ())));
        on.Packet("94", (p, r) => scene.Order(p, (p, pet) => Use(p, pet, r.ReadD())));
    }

    private static int? Named(string text, NpcKind kind) => text.Pick(Npcs.All.Where(npc => npc.Kind == kind), npc => npc.Id, npc => npc.Name)?.Id;

    private void Order(Player p, Action<Player, Pet> act)
    {
        if (_out.TryGetValue(p, out var pet)) act(p, pet);
        else p.Refuse(Message.NotNow);
    }

    /// <summary>Calling the one that is out sends it away. B1  opens its window</summary>
    private void Call(Player p, int npcId)
    {
        // Dismiss runs whatever is asked for. With 3001 out, calling 3001 ends here, while calling
        // 3002 sends 3001 away and goes on; with none out the null never equals an id.
        if (Dismiss(p)?.Body.Row.Id == npcId) return;
        // Owner has to be set before Info is sent, since Info writes the owner's name.
        var body = new NpcCreature(Npcs.Get(npcId), 0, 0, 0) { Owner = p.Me, Running = true, Heading = p.Me.Heading };
        body.PlaceAt(Ways.Reach(p.Me.At, p.Me.Ahead(Heel, 1.2f)));
        p.World.Add(body);
        // The starting food and fangs are made only on a character's first call; later calls, for
        // any pet, get the same list as it was left. A summon starts with a new empty list.
        var bag = body.Row.Kind == NpcKind.Pet ? Bags.GetValue(p.Me, _ => [new(Catalog.Item(Food), 10), new(Catalog.Item(Fangs))]) : [];
        var pet = _out[p] = new Pet(body, bag);
        p.Seen.Add(body.ObjectId);
        p.Send(pet.Info());
        p.Send(pet.Inventory());
        p.Send(Packet.Op(0xB1).D(1));
    }

    private Pet? Dismiss(Player p)
    {
        if (!_out.Remove(p, out var pet)) return null;
        p.World.Remove(pet.Body);
        p.Send(pet.Gone());
        if (pet.IsSummon) p.Tell(Message.SummonLeft);
        return pet;
    }

    /// <summary>D1  a summon's time: D in all, D left</summary>
    private void Advance(World world)
    {
        // Loops over a copy because Dismiss removes entries from _out on the way.
        foreach (var (p, pet) in _out.ToArray())
        {
            var body = pet.Body;
            // One point goes each round, so a full 1200 lasts 600 seconds. For a summon this is
            // its whole time, as Give and Unstow leave it nothing to eat.
            if (body.Dead || --pet.Fed <= 0)
            {
                Dismiss(p);
                continue;
            }
            // Beyond 1500 it is brought back even from a fight or a stop. Nearer, it sets out only
            // past 90 and halts at 45, so small steps of the owner don't stir it.
            if (body.DistanceTo(p.Me) > Lost) Rejoin(p, pet);
            else if (body.Enemy is null && pet.Follows && body.DistanceTo(p.Me) > 2 * Heel) world.Approach(body, p.Me, Heel, () => { });
            // Two rounds make a second, so the state goes out once a second.
            if (pet.Fed % 2 != 0) continue;
            p.Send(pet.Status());
            if (pet.IsSummon) p.Send(Packet.Op(0xD1).D(Pet.MostFed).D(pet.Fed));
        }
    }

    private static void Rejoin(Player p, Pet pet)
    {
        (pet.Body.Moving, pet.Body.Enemy, pet.Body.OnArrival, pet.Follows) = (false, null, null, true);
        pet.Body.PlaceAt(Ways.Reach(p.Me.At, p.Me.Ahead(Heel, 1.2f)));
        p.Seen.Add(pet.Body.ObjectId);
        p.Send(pet.Info());
    }

    /// <summary>
    /// Refuses on its own when the target is no living monster, so callers only have to return on
    /// null.
    /// </summary>
    private static NpcCreature? PreyOf(Player p)
    {
        if (p.World.Creatures.GetValueOrDefault(p.Me.TargetId) is NpcCreature { IsMonster: true, Dead: false } prey) return prey;
        p.Refuse(Message.WrongTarget);
        return null;
    }

    private static void Attack(Player p, Pet pet)
    {
        if (PreyOf(p) is { } prey) FightScene.Engage(p.World, pet.Body, prey);
    }

    private static void Stop(Player p, Pet pet)
    {
        (pet.Body.Enemy, pet.Follows) = (null, false);
        p.World.Halt(pet.Body);
    }

    private static void Follow(Player p, Pet pet) => (pet.Body.Enemy, pet.Follows) = (null, true);

    private static void Maul(Player p, Pet pet)
    {
        if (PreyOf(p) is not { } prey) return;
        var (body, skill) = (pet.Body, Skills.Get(Bite));
        // Clears Follows first, or Advance could turn the body back to its owner during the
        // approach. The last callback sets it again.
        Stop(p, pet);
        p.World.Approach(body, prey, FightScene.ArmsLength, () =>
        {
            CastScene.Mime(p.World, body, prey, skill);
            p.World.After(skill.Rule().HitMs, () =>
            {
                FightScene.Hurt(p.World, body, prey, 3 * body.Level);
                (body.Enemy, pet.Follows) = (prey, true);
            });
        });
    }

    private static void Guard(Player p, Pet pet)
    {
        var (me, skill) = (p.Me, Skills.Get(Ward));
        CastScene.Mime(p.World, pet.Body, me, skill);
        p.World.After(skill.Rule().HitMs, () => HealthScene.Bless(p.World, me, Ward));
    }

    private static void Fetch(Player p, Pet pet)
    {
        var near = p.World.Ground.Select(lying => (Id: lying.Key, At: new Vector2(lying.Value.X, lying.Value.Y)))
            .Where(lying => Vector2.Distance(lying.At, pet.Body.At) < 500 && Ways.IsClear(pet.Body.At, lying.At)).ToArray();
        // MinBy throws on an empty array of tuples, so this check must stay ahead of it.
        if (near.Length == 0) return;
        var (id, at) = near.MinBy(lying => Vector2.Distance(lying.At, pet.Body.At));
        Stop(p, pet);
        p.World.Walk(pet.Body, at.X, at.Y, () =>
        {
            // The item may be gone on arrival; Follows is restored either way.
            if (BagScene.Lift(p.World, pet.Body, id) is { } item) Stow(p, pet, item);
            pet.Follows = true;
        });
    }

    private static void Give(Player p, Pet pet, int id, long count)
    {
        // The summon test comes first so that nothing is taken from the player when there is no
        // bag to receive it.
        if (!pet.IsSummon && p.Me.TakeOut(id, count) is { } item) Stow(p, pet, item);
        else p.Refuse(Message.CannotUse);
    }

    private static void Stow(Player p, Pet pet, Item item)
    {
        // A stackable item joins its kind: 5 added to 10 leaves one record of 15, and that record
        // is the one sent.
        var stack = item.Kind.Stackable ? pet.Bag.Find(other => other.Kind == item.Kind) : null;
        if (stack is null) pet.Bag.Add(item);
        else stack.Count += item.Count;
        p.Send(pet.Change(stack ?? item));
    }

    private static void Take(Player p, Pet pet, int id, long count)
    {
        if (Unstow(p, pet, id, count) is { } item) p.Me.Put(item);
    }

    private static Item? Unstow(Player p, Pet pet, int id, long count)
    {
        // Null means that nothing was changed: an unknown id, a count of zero or less, or more
        // than there is.
        if (pet.Bag.Find(item => item.ObjectId == id) is not { } item || count <= 0 || count > item.Count) return null;
        var whole = count == item.Count;
        // The bag is altered before Change, which looks there to choose between changed and gone.
        // Taking 3 of 10 leaves 7 under the old object and returns a new item of 3.
        if (whole) pet.Bag.Remove(item);
        else item.Count -= count;
        p.Send(pet.Change(item));
        return whole ? item : new Item(item.Kind, count);
    }

    private static void Use(Player p, Pet pet, int id)
    {
        switch (pet.Bag.Find(item => item.ObjectId == id))
        {
            case { Kind.Row.Kind: ItemKind.PetGear } gear:
                gear.Worn = !gear.Worn;
                p.Send(pet.Change(gear));
                // Worn gear counts in the combat values, 10 for each piece, so these are sent
                // anew.
                p.Send(pet.Info());
                break;
            case { Kind.Row.Kind: ItemKind.PetFood or ItemKind.Potion }:
                Unstow(p, pet, id, 1);
                (pet.Fed, pet.Body.Hp) = (Pet.MostFed, pet.Body.MaxHp);
                p.Send(pet.Status());
                break;
            default:
                p.Refuse(Message.CannotUse);
                break;
        }
    }
}
