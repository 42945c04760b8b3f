namespace Zq.UI.Common;

/// <summary>The pictures that pages have asked for in vain, so that each is reported once. Pages can make up names without end.</summary>
internal sealed class MissingNames
{
    private const int Most = 1000;

    private readonly HashSet<string> _names = [];

    public bool IsNew(string name) => name.Length is > 0 and <= UiTex.LongestName && _names.Count < Most && _names.Add(name);
}
