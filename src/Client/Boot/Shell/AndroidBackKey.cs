using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Scenes;

namespace Zq.Boot;

/// <summary>On Android the back key sends the game to the background instead of ending it.</summary>
public sealed class AndroidBackKey : Component, IUpdate
{
    public static bool OnAndroid => Device.IsAndroid;

    /// <summary>Moves the application's task to the background; the Android program puts its call here.</summary>
    public static Action MoveTaskToBack { get; set; } = () => throw new PlatformNotSupportedException("没有接上安卓");

    public static void Install()
    {
        if (OnAndroid) new SceneObject("安卓返回键").Add<AndroidBackKey>();
    }

    public void Update()
    {
        if (!Input.Pressed(Key.Escape)) return;
        Log.Info("[返回键] 回到桌面");
        try
        {
            MoveTaskToBack();
        }
        catch (Exception e)
        {
            Log.Warning("[返回键] 送回背景失败，改成直接关掉：" + e.Message);
            Shell.Quit();
        }
    }
}
