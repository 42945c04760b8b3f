namespace Zq.Client.Tests;

internal static class TempFolder
{
    /// <summary>A worker of the game that has just ended may still be writing its texture cache there.</summary>
    public static void Delete(string folder)
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                Directory.Delete(folder, true);
                return;
            }
            catch (IOException) when (tries < 50)
            {
                Thread.Sleep(20);
            }
        }
    }
}
