using System.IO.Compression;
using System.Numerics;
using System.Text;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Data.Common;
using Zq.Engine.App;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.Tests.Graphics;
using Zq.Net.Game;
using Zq.Sandbox.World.Craft;
using Zq.State;
using Zq.State.Objects;
using Zq.World.Coords;
using Zq.World.Render;

using GlbMaterial = Zq.Sandbox.World.Craft.GlbMaterial;

namespace Zq.Client.Tests.Actors;

/// <summary>A director and a crowd without a window, the eye at the origin, over a data folder that the test fills with tiny models.</summary>
internal sealed class ActorRig : IDisposable
{
    public static readonly byte[] Png =
        Convert.FromBase64String("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==");

    // The model is crooked in every way, so that nothing comes out right with an axis, a sign or a factor lost.
    public const float Size = 1.25f;
    public static readonly Matrix4x4 Hip = Place(1, 20, 2), Hand = Place(3, 5, -8), Socket = Place(2, -1, 4), MeshNode = Place(-3, 1, 2);

    /// <summary>How every clip holds the hand.</summary>
    public static readonly Quaternion HandTurn = Quaternion.CreateFromYawPitchRoll(0.9f, -0.4f, 0.6f);

    private static readonly string[] BodyParts = ["body_u", "body_l", "body_g", "body_b", "body_f", "body_ah", "body_bh"];

    private readonly string _data = Directory.CreateTempSubdirectory("zq-actors").FullName;
    private readonly HeadlessGui _gui;

    /// <param name="screen">What is to be drawn on, if anything.</param>
    public ActorRig(Offscreen? screen = null)
    {
        DataCaches.ForgetAll();
        _gui = screen == null ? new HeadlessGui() : new HeadlessGui(screen.Width, screen.Height, device: screen.Device);
        (RaceModels.AnimationsDir, TexCache.Root) = (Path.Combine(_data, "Animations"), "");
        WorldCoords.SetOrigin(0, 0, 0);
        DisplayTiers.Set("中");
        DisplayTiers.ClearEye();
        DisplayTiers.CompleteSceneTransition();
        Log.Written += Remember;
        Crowd = new SceneObject("crowd").Add<CrowdLod>();
        Crowd.Cam = new SceneObject("camera") { Position = new Vector3(0, 25, 0) }.Add<Camera>();
        Director = new SceneObject("director").Add<ActorDirector>();
        Director.Crowd = Crowd;
    }

    public string Data => _data;

    /// <summary>The picture of the bodies that the test writes from now on.</summary>
    public byte[] Skin { get; set; } = Png;

    public GameSession S { get; } = new(new GameClient());
    public CrowdLod Crowd { get; }
    public ActorDirector Director { get; }
    public List<string> Warnings { get; } = [];

    /// <summary>A triangle 50 high for each part, on a hip with a hand. A clip is "name" or "name=seconds"; it lowers the hip by 10.</summary>
    public static byte[] Model(string[] parts, params string[] clips) => Model(Png, parts, clips);

    public static byte[] Model(byte[] skin, string[] parts, params string[] clips)
    {
        var glb = new GlbWriter();
        var material = glb.Material(new GlbMaterial("skin", glb.Image("skin", skin)));
        var root = glb.Node("root", scale: Size);
        var hip = Node("Hip", root, Hip);
        var hand = Node("R Hand", hip, Hand);
        var bones = glb.Skin([hip, hand, Node("Weapon_R_Bone", hand, Socket), glb.Node("Weapon_L_Bone", hip)]);
        foreach (var name in parts) Node(name, root, MeshNode, glb.Mesh(name, [Triangle(material, 50)]), bones);
        foreach (var clip in clips.Select(c => c.Split('=')))
        {
            float[] times = [0, clip.Length > 1 ? float.Parse(clip[1]) : 1];
            glb.Animation(clip[0], [new(hip, times, null, [Hip.Translation, Hip.Translation with { Y = 10 }]), new(hand, times, [HandTurn, HandTurn], null)]);
        }
        return glb.ToArray();

        int Node(string name, int parent, Matrix4x4 place, int mesh = -1, int skin = -1) =>
            glb.Node(name, parent, place.Translation, Quaternion.CreateFromRotationMatrix(place), mesh, skin);
    }

    /// <summary>The file with a text replaced by another of the same length.</summary>
    public static byte[] With(byte[] file, string text, string other) => Encoding.Latin1.GetBytes(Encoding.Latin1.GetString(file).Replace(text, other));

    public static byte[] Blade(float tipY)
    {
        var glb = new GlbWriter();
        glb.Mesh("blade", [Triangle(-1, tipY)]);
        return glb.ToArray();
    }

    public void Body(string key, params string[] clips)
    {
        Write($"Animations/{key}-绑骨.glb", Model(Skin, BodyParts, clips));
        Write($"Animations/{key}-加细.glb", Model(Skin, BodyParts));
    }

    /// <summary>The models of the NPCs 1, 2 and so on.</summary>
    public void Npcs(params byte[][] models)
    {
        for (var i = 1; i <= models.Length; i++) Write($"Npcs/{i}.glb", models[i - 1]);
        Write("Npcs/NPC模型索引.json", $"{{{string.Join(',', models.Select((_, i) => $$"""
            "{{i + 1}}": {"model": "{{i + 1}}.glb"}
            """))}}}");
    }

    public void Write(string file, byte[] bytes) => File.WriteAllBytes(PathOf(file), bytes);
    public void Write(string file, string text) => File.WriteAllText(PathOf(file), text);

    public void Zip(string file, params (string Name, byte[] Bytes)[] entries)
    {
        File.Delete(PathOf(file));   // a pack replaces the file, too, and doesn't write into it
        using var zip = ZipFile.Open(PathOf(file), ZipArchiveMode.Create);
        foreach (var (name, bytes) in entries)
        {
            using var stream = zip.CreateEntry(name).Open();
            stream.Write(bytes);
        }
    }

    public PlayerObject Player(int x = 100) => Know(new PlayerObject { X = x });
    public NpcObject Npc(int npcId = 1, int x = 100) => Know(new NpcObject { Kind = ObjectKind.Npc, NpcId = npcId, X = x });

    /// <summary>Lets the workers read what everybody needs, while the clock stands.</summary>
    public void ReadAll()
    {
        foreach (var o in S.World.All.Values)
            for (Task? reading = null; !ActorFiles.AreRead(o, o == S.World.Me, ref reading);) reading!.Wait();
    }

    /// <summary>Starts the director and gives the view of the object, shown.</summary>
    public ActorView Start(WorldObject o)
    {
        ReadAll();
        Director.Init(S);
        while (!Director.Ready) Frame();
        Run(0.1f);
        return Director.Views[o.ObjectId];
    }

    public void Frame(float seconds = 0.01f) => _gui.Frame(seconds);

    public void Run(float seconds)
    {
        for (var i = 0; i < MathF.Round(seconds * 100); i++) Frame();
    }

    public void Until(Func<bool> reached)
    {
        for (var i = 0; i < 5000 && !reached(); i++, Thread.Sleep(1)) Frame();
        Assert.True(reached());
    }

    public void Dispose()
    {
        Log.Written -= Remember;
        _gui.Dispose();
        DataCaches.ForgetAll();
        (RaceModels.AnimationsDir, Device.IsMobile) = (null, false);
        TempFolder.Delete(_data);
        Assert.DoesNotContain(Warnings, line => line.Contains("Exception"));
    }

    /// <summary>Turned a little about all three axes.</summary>
    private static Matrix4x4 Place(float x, float y, float z) =>
        Matrix4x4.CreateFromYawPitchRoll(x / 10, y / 100, z / 20) * Matrix4x4.CreateTranslation(x, y, z);

    private static GlbPart Triangle(int material, float height)
    {
        var part = new GlbPart { Material = material };
        part.Positions.AddRange([new(-2, 0, 0), new(0, height, 0), new(2, 0, 1)]);
        for (var i = 0; i < 3; i++)
        {
            part.Normals.Add(Vector3.UnitZ);
            part.Uvs.Add(default);
            part.Triangles.Add(i);
            part.Joints.Add((0, 0, 0, 0));
            part.Weights.Add(Vector4.UnitX);
        }
        return part;
    }

    private T Know<T>(T o) where T : WorldObject
    {
        o.ObjectId = S.World.All.Keys.DefaultIfEmpty().Max() + 1;
        S.World.All[o.ObjectId] = o;
        return o;
    }

    private string PathOf(string file)
    {
        var path = Path.Combine(_data, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }

    private void Remember(LogLevel level, string line)
    {
        lock (Warnings)
            if (level >= LogLevel.Warning) Warnings.Add(line);
    }
}
