using System.Numerics;
using System.Text.Json.Nodes;
using Zq.Sandbox.Actors;
using static Zq.Sandbox.World.Geography;

namespace Zq.Sandbox.World;

/// <summary>The scenes behind the choice and the creation of characters.</summary>
public static class Lobby
{
    public static IEnumerable<(string File, Func<string> Write)> Scenes(Scenery scenery) =>
        [("Lobby01-选角.json", Choice), ("Lobby02-建角.json", () => Creation(scenery))];

    private static JsonArray Numbers(params float[] values) => new([.. values.Select(v => (JsonNode)MathF.Round(v, 3))]);

    /// <summary>Angles of the scene files: 65,536 a full turn, pitch upwards.</summary>
    private static JsonObject Pose(Vector2 at, float z, float yaw, float pitch) => new()
    {
        ["zq"] = Numbers(at.X, at.Y, z),
        ["rotator"] = Numbers(MathF.Round(pitch / MathF.Tau * 65536), MathF.Round(yaw / MathF.Tau * 65536), 0),
    };

    private static JsonObject Thing(string model, Vector2 at, float z, Quaternion turn, Vector3 scale) => new()
    {
        ["file"] = Catalogue.File(model),
        ["zq"] = Numbers(at.X, at.Y, z),
        ["rot"] = Numbers(turn.X, turn.Y, turn.Z, turn.W),
        ["scale"] = Numbers(scale.X, scale.Y, scale.Z),
    };

    /// <summary>A hall of its own, far below the island; one looks down its length past pillars and fires.</summary>
    private static string Choice()
    {
        var home = Square;
        const float Floor = -14000;
        var objects = new JsonArray();
        void Put(string model, float x, float z, float yaw = 0, float scale = 1) =>
            objects.Add(Thing(model, home + new Vector2(z, x), Floor, Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw), new(scale)));
        Put("Nave", 0, 0);
        for (float z = 0; z < Hall.Length; z += Hall.Bay)
            foreach (float side in new[] { -1f, 1f })
            {
                Put("HallPillar", side * 300, z, MathF.PI);
                Put("Brazier", side * 190, z + Hall.Bay / 2);
            }
        Put("Table", 330, 260, 0.1f);
        Put("Barrels", -350, 330);
        Put("Bench", -345, 480, 1.57f);
        Put("Crate", 350, 400, 0.5f);
        return new JsonObject { ["camera"] = Pose(home + new Vector2(60, -40), Floor + 150, 0.04f, 0.03f), ["objects"] = objects }.ToJsonString();
    }

    /// <summary>Where a race shows itself: the camera's place and the way it looks, from the market square.</summary>
    private static readonly (int Race, Vector2 Eye, float Yaw, int Grade)[] _stages =
    [
        (0, new(150, 200), 3.93f, 2), (1, new(190, 3000), 1.57f, 1), (2, new(760, 7060), 0.78f, 5),
        (3, Stones + new Vector2(-360, -150), 0.4f, 4), (4, new(12920, -620), 0.17f, 2), (5, new(-3330, 2310), 2.6f, 3),
    ];

    /// <summary>The ids of the ungraded items.</summary>
    private const int Plate = 300, Leather = 310, Robe = 320, Sword = 100, GreatSword = 110, Hammer = 120, Staff = 130, Wand = 140,
        Dagger = 150, Bow = 160, Crossbow = 170, Spear = 180, TwoSwords = 190, Claws = 200, Rapier = 210;

    /// <summary>What the figures of each race wear and hold; the last two races have no mystics.</summary>
    private static readonly (int Armor, int Weapon)[][] _shows =
    [
        [(Plate, Sword), (Leather, Dagger), (Robe, Staff), (Robe, Wand)],
        [(Plate, Sword), (Leather, Bow), (Robe, Wand), (Robe, Staff)],
        [(Plate, TwoSwords), (Leather, Dagger), (Robe, Staff), (Robe, Wand)],
        [(Plate, GreatSword), (Leather, Claws), (Robe, Staff), (Robe, Wand)],
        [(Plate, Hammer), (Leather, Spear)],
        [(Plate, Rapier), (Leather, Crossbow)],
    ];

    private const float Reach = 2600;

    /// <summary>From any nearer, a tap on a figure could fall between the points by which the client finds it.</summary>
    private const float RowDistance = 118;

    /// <summary>The form covers the screen's left third, so a camera stands this share of its distance to the left.</summary>
    private const float PastForm = 0.3f;

    /// <summary>The island's own block, with the figures of each race in front of one of its sights.</summary>
    private static string Creation(Scenery scenery)
    {
        var objects = new JsonArray();
        foreach (var item in scenery.Items)
        {
            float near = _stages.Min(s => Vector2.Distance(s.Eye, item.At));
            bool small = item.Model.StartsWith("Grass") || item.Model.StartsWith("Flower") || item.Model is "Ferns" or "Reeds" or "Wheat_plant";
            if (_stages.Any(s => InTheWay(item.At - Row(s.Eye, s.Yaw), s.Yaw, small ? 70 : 0))) continue;
            if (near < (small ? 1000 : Reach)) objects.Add(Thing(item.Model, item.At + Square, item.Z, item.Turn, item.Scale));
        }
        var races = new JsonArray();
        foreach (var stage in _stages) races.Add(Race(scenery.Land, stage.Race, stage.Eye, stage.Yaw, stage.Grade));
        return new JsonObject
        {
            ["terrain"] = $"{FirstColumn}_{FirstRow}",
            ["radius"] = Reach,
            ["fog"] = new JsonObject { ["color"] = Numbers(Sky.Haze.R, Sky.Haze.G, Sky.Haze.B), ["start"] = 900, ["end"] = 4200 },
            ["races"] = races,
            ["objects"] = objects,
        }.ToJsonString();
    }

    private static Vector2 Row(Vector2 eye, float yaw) => eye + new Vector2(MathF.Cos(yaw), MathF.Sin(yaw)) * 215;

    /// <summary>Whether a thing so far from the row's middle stands among the figures or between them and the camera.</summary>
    private static bool InTheWay(Vector2 offset, float yaw, float spread)
    {
        var (depth, side) = (offset.X * MathF.Cos(yaw) + offset.Y * MathF.Sin(yaw), offset.Y * MathF.Cos(yaw) - offset.X * MathF.Sin(yaw));
        return depth > -RowDistance - 20 - spread && depth < 40 + spread && MathF.Abs(side) < 100 + spread;
    }

    private static JsonObject Race(Land land, int race, Vector2 eye, float yaw, int grade)
    {
        Vector2 ahead = new(MathF.Cos(yaw), MathF.Sin(yaw)), right = new(-ahead.Y, ahead.X), middle = Row(eye, yaw);
        var near = middle - (ahead + right * PastForm) * RowDistance;
        int count = _shows[race].Length;
        var chars = new JsonArray();
        for (int i = 0; i < count; i++)
        {
            var at = middle + right * (i - (count - 1) / 2f) * 36;
            var facing = near - at - ahead * 120;   // half towards the camera, so that no neighbour stands in a near view
            chars.Add(Show(race, i, grade, at, land.At(at), MathF.Atan2(facing.Y, facing.X)));
        }
        return new JsonObject
        {
            ["race"] = race, ["view"] = Pose(near + Square, MathF.Max(land.At(middle), land.At(near)) + 30, yaw, -0.01f), ["chars"] = chars,
        };
    }

    /// <summary>Fighters first, men before women. The near views are as high as the figure's own face.</summary>
    private static JsonObject Show(int race, int place, int grade, Vector2 at, float z, float facing)
    {
        var (type, sex) = Math.DivRem(place, 2);
        var (armor, weapon) = _shows[race][place];
        var kin = Folk.All.Where(folk => (int)folk.Race == race && folk.Female == (sex == 1));
        float chin = (type == 0 ? kin.First() : kin.Last()).Physique.Skeleton().PlaceOf("Head").Y;
        Vector2 out_ = new(MathF.Cos(facing), MathF.Sin(facing));
        var away = out_ + new Vector2(-out_.Y, out_.X) * PastForm * 0.7f;
        int suit = armor + 30 * grade;
        return new JsonObject
        {
            ["type"] = type,
            ["sex"] = sex,
            ["zq"] = Numbers(at.X + Square.X, at.Y + Square.Y, z),
            ["yaw"] = MathF.Round(facing / MathF.Tau * 65536),
            ["items"] = new JsonArray(suit, suit + 1, suit + 3, suit + 4),
            ["r"] = weapon + grade,
            ["l"] = weapon is Sword or Hammer ? 480 + grade : 0,
            ["med"] = Pose(at + away * (chin + 19) + Square, z + chin * 0.72f, facing + MathF.PI, -0.1f),
            ["chest"] = Pose(at + away * 23 + Square, z + chin + 2, facing + MathF.PI, -0.06f),
        };
    }
}
