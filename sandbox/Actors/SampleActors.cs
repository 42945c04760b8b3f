namespace Zq.Sandbox.Actors;

/// <summary>The people of the sample world as client data.</summary>
public static class SampleActors
{
    public static void Write(string clientData)
    {
        var folder = Directory.CreateDirectory(Path.Combine(clientData, "Animations")).FullName;
        File.WriteAllBytes(Path.Combine(folder, Fighter.Name + "-绑骨.glb"), Fighter.ToGlb());
    }
}
