/*
 * Walks the text of a model's JSON with one index, i, which each reader moves past what it has
 * read. ParseTop goes through the top-level members: accessors, buffer views and animations become
 * arrays, while other members go through MiniJson into the caller's dictionary. Arr and Obj step
 * through lists and objects and call a delegate for each element or member; what the delegate
 * declines, Skip passes over. The gathering lists are kept per thread and copied into fresh
 * arrays, so a result shares nothing with the next parse. The text must be well-formed JSON, since
 * opening brackets and colons are stepped over unchecked.
 */
using static Zq.Data.Common.GlbFile;

namespace Zq.Data.Common;

/// <summary>Reads the long arrays of a model's JSON without making objects, lists or key texts of them.</summary>
internal static class GlbScanner
{
    /// <summary>Reads one array element.</summary>
    internal delegate void Item<TInto>(ReadOnlySpan<char> s, ref int i, TInto into);

    /// <summary>Reads a member's value and returns true, or leaves it to be skipped.</summary>
    internal delegate bool Field<TRecord>(ReadOnlySpan<char> s, ReadOnlySpan<char> key, ref int i, ref TRecord record);

    private record struct Channel(int Sampler, int Node, bool Rotation, bool Unused);
    private record struct Sampler(int In, int Out);

    /// <summary>
    /// Animations gathers over the whole model; the channels, samplers and name belong to the one
    /// animation being read and are reset for the next.
    /// </summary>
    private sealed class AnimationLists
    {
        public readonly List<Animation> Animations = new(128);
        public readonly List<Channel> Channels = [];
        public readonly List<Sampler> Samplers = [];
        public string? Name;
    }

    // Workers parse one model after the other: the lists grow once.
    [ThreadStatic] private static List<Accessor>? _accessors;
    /// <summary>
    /// These fields have no initialisers: on a thread-static field one would run for a single
    /// thread and leave null to the others, so each reader creates its list at first use.
    /// </summary>
    [ThreadStatic] private static List<BufferView>? _bufferViews;
    [ThreadStatic] private static AnimationLists? _animations;

    /// <summary>
    /// A member that is missing leaves its array empty, and a key that comes twice keeps the later
    /// value. Reading ends at the first member that no comma follows.
    /// </summary>
    public static void ParseTop(ReadOnlySpan<char> s, Dictionary<string, object?> json,
        out Accessor[] accessors, out BufferView[] bufferViews, out Animation[] animations)
    {
        (accessors, bufferViews, animations) = ([], [], []);
        var i = 0;
        MiniJson.Ws(s, ref i);
        i++;
        MiniJson.Ws(s, ref i);
        if (s[i] == '}') return;

        while (true)
        {
            MiniJson.Ws(s, ref i);
            // A real string, unlike the keys in Obj, because the dictionary keeps it after the
            // text is gone.
            var key = MiniJson.Str(s, ref i);
            MiniJson.Ws(s, ref i);
            i++;
            MiniJson.Ws(s, ref i);
            switch (key)
            {
                case "accessors": accessors = ReadAccessors(s, ref i); break;
                case "bufferViews": bufferViews = ReadBufferViews(s, ref i); break;
                case "animations": animations = ReadAnimations(s, ref i); break;
                default: json[key] = MiniJson.Value(s, ref i); break;
            }
            MiniJson.Ws(s, ref i);
            if (s[i] != ',') return;
            i++;
        }
    }

    private static Accessor[] ReadAccessors(ReadOnlySpan<char> s, ref int i)
    {
        var list = _accessors ??= new List<Accessor>(1024);
        // Cleared before use, not after, so that leftovers of a parse that threw cannot get into
        // this one.
        list.Clear();
        // The list travels as an argument because a static lambda captures nothing; that way no
        // closure is made for each call.
        Arr(s, ref i, list, static (s, ref i, list) =>
        {
            // What an absent member means: -1 for no buffer view, as 0 would be the first one, and
            // one component for each value.
            var accessor = new Accessor(-1, 0, 0, 0, 1);
            Obj(s, ref i, ref accessor, static (s, key, ref i, ref a) =>
            {
                switch (key)
                {
                    case "bufferView": a.BufferView = Int(s, ref i); return true;
                    case "byteOffset": a.ByteOffset = Int(s, ref i); return true;
                    case "count": a.Count = Int(s, ref i); return true;
                    case "componentType": a.ComponentType = Int(s, ref i); return true;
                    case "type": a.Components = Components(Quoted(s, ref i)); return true;
                    default: return false;
                }
            });
            list.Add(accessor);
        });
        return [.. list];
    }

    /// <summary>
    /// GlbFile multiplies this by count and value size to get the bytes: 10 VEC3 of 4-byte floats
    /// make 10 * 3 * 4 = 120. SCALAR takes the last arm.
    /// </summary>
    private static int Components(ReadOnlySpan<char> type) => type switch
    {
        "VEC2" => 2,
        "VEC3" => 3,
        "VEC4" => 4,
        "MAT4" => 16,
        _ => 1
    };

    private static BufferView[] ReadBufferViews(ReadOnlySpan<char> s, ref int i)
    {
        var list = _bufferViews ??= new List<BufferView>(1024);
        list.Clear();
        Arr(s, ref i, list, static (s, ref i, list) =>
        {
            // A view without a byteOffset keeps 0 and so starts at the beginning of the data.
            var view = new BufferView();
            Obj(s, ref i, ref view, static (s, key, ref i, ref v) =>
            {
                switch (key)
                {
                    case "byteOffset": v.ByteOffset = Int(s, ref i); return true;
                    case "byteLength": v.ByteLength = Int(s, ref i); return true;
                    default: return false;
                }
            });
            list.Add(view);
        });
        return [.. list];
    }

    private static Animation[] ReadAnimations(ReadOnlySpan<char> s, ref int i)
    {
        var lists = _animations ??= new AnimationLists();
        lists.Animations.Clear();
        Arr(s, ref i, lists, static (s, ref i, lists) =>
        {
            // Without this reset an animation would also get the channels of the one before it,
            // and one without a name would inherit the last name.
            lists.Channels.Clear();
            lists.Samplers.Clear();
            lists.Name = null;
            Obj(s, ref i, ref lists, AnimationField);
            lists.Animations.Add(Join(lists));
        });
        return [.. lists.Animations];
    }

    private static bool AnimationField(ReadOnlySpan<char> s, ReadOnlySpan<char> key, ref int i, ref AnimationLists lists)
    {
        switch (key)
        {
            case "name":
                lists.Name = MiniJson.Str(s, ref i);
                return true;
            case "channels":
                Arr(s, ref i, lists.Channels, static (s, ref i, channels) =>
                {
                    var channel = new Channel();
                    Obj(s, ref i, ref channel, ChannelField);
                    channels.Add(channel);
                });
                return true;
            case "samplers":
                Arr(s, ref i, lists.Samplers, static (s, ref i, samplers) =>
                {
                    var sampler = new Sampler();
                    Obj(s, ref i, ref sampler, SamplerField);
                    samplers.Add(sampler);
                });
                return true;
            default:
                return false;
        }
    }

    /// <summary>
    /// The target is an object inside the channel; its members go into the same record, so node and
    /// path end up beside the sampler number.
    /// </summary>
    private static bool ChannelField(ReadOnlySpan<char> s, ReadOnlySpan<char> key, ref int i, ref Channel channel)
    {
        switch (key)
        {
            case "sampler": channel.Sampler = Int(s, ref i); return true;
            case "target": Obj(s, ref i, ref channel, TargetField); return true;
            default: return false;
        }
    }

    private static bool TargetField(ReadOnlySpan<char> s, ReadOnlySpan<char> key, ref int i, ref Channel channel)
    {
        switch (key)
        {
            case "node": channel.Node = Int(s, ref i); return true;
            case "path":
                var path = Quoted(s, ref i);
                // A translation leaves both flags false, which is how a reader of the animation
                // tells it from the rest.
                channel.Rotation = path is "rotation";
                channel.Unused = path is "scale" or "weights";
                return true;
            default: return false;
        }
    }

    private static bool SamplerField(ReadOnlySpan<char> s, ReadOnlySpan<char> key, ref int i, ref Sampler sampler)
    {
        switch (key)
        {
            case "input": sampler.In = Int(s, ref i); return true;
            case "output": sampler.Out = Int(s, ref i); return true;
            default: return false;
        }
    }

    // Channels name their samplers by number, so they meet only when both lists are complete.
    private static Animation Join(AnimationLists lists)
    {
        // With samplers (7, 8) and (7, 9), a rotation channel of sampler 1 and node 4 gives Node
        // 4, In 7, Out 9 and Rot true. Two channels may share a sampler; a number outside the list
        // throws.
        var count = lists.Channels.Count;
        var animation = new Animation(lists.Name, new int[count], new int[count], new int[count], new bool[count]);
        for (var k = 0; k < count; k++)
        {
            var channel = lists.Channels[k];
            var sampler = lists.Samplers[channel.Sampler];
            (animation.Node[k], animation.In[k], animation.Out[k], animation.Rot[k], animation.Unused[k]) =
                (channel.Node, sampler.In, sampler.Out, channel.Rotation, channel.Unused);
        }
        return animation;
    }

    /// <summary>
    /// Starts at or before the opening brace and ends just past the closing one. An empty object
    /// never calls the delegate.
    /// </summary>
    private static void Obj<TRecord>(ReadOnlySpan<char> s, ref int i, ref TRecord record, Field<TRecord> field)
    {
        MiniJson.Ws(s, ref i);
        i++;
        MiniJson.Ws(s, ref i);
        if (s[i] != '}')
        {
            while (true)
            {
                MiniJson.Ws(s, ref i);
                var key = Quoted(s, ref i);
                MiniJson.Ws(s, ref i);
                i++;
                MiniJson.Ws(s, ref i);
                // A delegate that returns false must not have moved i, since Skip starts at the
                // value's first character.
                if (!field(s, key, ref i, ref record)) Skip(s, ref i);
                MiniJson.Ws(s, ref i);
                if (s[i] != ',') break;
                i++;
            }
        }
        i++;
    }

    /// <summary>
    /// Ends just past the closing bracket. The item reader must itself pass over white space after
    /// a comma, as Obj does.
    /// </summary>
    private static void Arr<TInto>(ReadOnlySpan<char> s, ref int i, TInto into, Item<TInto> item)
    {
        MiniJson.Ws(s, ref i);
        i++;
        MiniJson.Ws(s, ref i);
        if (s[i] != ']')
        {
            while (true)
            {
                item(s, ref i, into);
                MiniJson.Ws(s, ref i);
                if (s[i] != ',') break;
                i++;
            }
        }
        i++;
    }

    // Keys and type names have no escapes.
    private static ReadOnlySpan<char> Quoted(ReadOnlySpan<char> s, ref int i)
    {
        var start = i + 1;
        i = start;
        while (s[i] != '"') i++;
        // For "node" with its opening quote at 0, the slice is 1..5 and i ends at 6, past the
        // closing quote. The slice lies in the caller's text and must not be kept; a name that
        // stays is read by MiniJson.Str.
        return s[start..i++];
    }

    /// <summary>
    /// Numbers, true, false and null have no end mark of their own, so they run up to a comma, a
    /// closing bracket or white space, which is left for the caller.
    /// </summary>
    private static void Skip(ReadOnlySpan<char> s, ref int i)
    {
        MiniJson.Ws(s, ref i);
        if (s[i] == '"')
        {
            SkipStr(s, ref i);
        }
        else if (s[i] is '{' or '[')
        {
            // Both kinds of bracket share one count, enough for well-formed text: {"a":[1,"}"]}
            // goes 1, 2, 1, 0, and the brace in the string is not counted.
            var depth = 0;
            do
            {
                switch (s[i])
                {
                    // SkipStr has already passed the closing quote, so continue jumps over the i++
                    // below, which would lose a character, perhaps a bracket.
                    case '"': SkipStr(s, ref i); continue;
                    case '{' or '[': depth++; break;
                    case '}' or ']': depth--; break;
                }
                i++;
            }
            while (depth > 0);
        }
        else
        {
            while (i < s.Length && s[i] is not (',' or '}' or ']' or ' ' or '\t' or '\r' or '\n')) i++;
        }
    }

    private static void SkipStr(ReadOnlySpan<char> s, ref int i)
    {
        i++;
        while (s[i] != '"') i += s[i] == '\\' ? 2 : 1;
        i++;
    }

    /// <summary>
    /// Plain whole numbers are summed digit by digit without making a text: -12 gives 1, then 1 *
    /// 10 + 2 = 12, then the sign. It expects i on the sign or first digit.
    /// </summary>
    private static int Int(ReadOnlySpan<char> s, ref int i)
    {
        var start = i;
        var negative = s[i] == '-';
        if (negative) i++;

        var value = 0;
        while (i < s.Length && char.IsAsciiDigit(s[i])) value = value * 10 + (s[i++] - '0');
        if (i < s.Length && s[i] is '.' or 'e' or 'E')
        {
            // A fraction or exponent, as in 1.5e3, shows only after the first digits, so reading
            // starts over from the sign and the digits summed so far are dropped.
            i = start;
            return (int)MiniJson.LongNumber(s, ref i);
        }
        return negative ? -value : value;
    }
}
