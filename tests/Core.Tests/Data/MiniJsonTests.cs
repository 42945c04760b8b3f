/*
 * Checks MiniJson, which parses text into doubles, strings, booleans, lists and dictionaries.
 * Parse reads one value from the start of a text, while Str and Value read at a position that they
 * move along. The short accessors then fetch a member by key and give null or a fallback when it
 * is missing or of another kind.
 */
using Zq.Data.Common;

namespace Zq.Core.Tests.Data;

public class MiniJsonTests
{
    /// <summary>
    /// Parsing skips leading white space, even the ideographic kind, and stops behind the first
    /// value, so trailing text is no error. Longer digit runs must still give the same double as
    /// the compiler does.
    /// </summary>
    [Theory]
    [InlineData("\u3000 \n 7 and more", 7)]
    [InlineData("-12]", -12)]
    [InlineData("999999999999999999", 999999999999999999)]
    [InlineData("1234567890123456789", 1234567890123456789)]
    [InlineData("1.5e3", 1500)]
    [InlineData("+2", 2)]
    [InlineData("0.1", 0.1)]
    [InlineData("-0.000000000000001", -0.000000000000001)]
    [InlineData("12345678.1234567", 12345678.1234567)]
    [InlineData("12345678.12345678", 12345678.12345678)]
    [InlineData("9.25e-3", 0.00925)]
    public void Numbers(string text, double expected) => Assert.Equal(expected, MiniJson.Parse(text));

    [Fact]
    public void WholeDocument()
    {
        var root = MiniJson.Parse("""
            { "a" : 1, "a":2.9, "neg": -5.9, "text":"4\u4E2D\"\\\/\n。", "digits":"12", "yes":true, "no":false, "none":null,
              "list": [ ] , "map":{ }, "deep":[[1,[2]],{"a":"x"}] }
            """);

        // The key occurs twice: the later value 2.9 wins, and its fraction is dropped.
        Assert.Equal(2, MiniJson.I(root, "a"));
        // Truncation goes towards zero; rounding down would give -6.
        Assert.Equal(-5, MiniJson.I(root, "neg"));
        Assert.Equal(-5.9, MiniJson.D(root, "neg"));
        Assert.Equal("4中\"\\/\n。", MiniJson.S(root, "text"));
        Assert.Empty(MiniJson.A(root, "list")!);
        Assert.Empty(MiniJson.O(root, "map")!);
        var deep = MiniJson.A(root, "deep")!;
        Assert.Equal([1.0, new List<object?> { 2.0 }], (List<object?>)deep[0]!);
        Assert.Equal("x", MiniJson.S(deep[1], "a"));

        // Another kind of value is as good as none.
        Assert.All(["digits", "yes", "none", "missing", "list"], key => Assert.Equal(9, MiniJson.I(root, key, 9)));
        Assert.Null(MiniJson.S(root, "none"));
        Assert.Null(MiniJson.O(deep, "a"));
        // Has asks for the key alone, so a member whose value is null counts.
        Assert.True(MiniJson.Has(root, "none"));
        Assert.False(MiniJson.Has(root, "missing"));
        Assert.False(MiniJson.Has(null, "a"));
    }

    [Fact]
    public void ReadersLeaveThePositionBehindTheValue()
    {
        // Position 1 is the opening quote. Str stops at 4 on the colon, the step over it leads to
        // 5, and the eight characters of the list end at 13, on the closing brace.
        var i = 1;
        Assert.Equal("k", MiniJson.Str("{\"k\":[1,true]}", ref i));
        i++;
        Assert.Equal([1.0, true], (List<object?>)MiniJson.Value("{\"k\":[1,true]}", ref i)!);
        Assert.Equal(13, i);
    }

    [Fact]
    public void WhateverIsWrongRaisesOneKindOfError()
    {
        const string good = """{"a\u4E2D":[1,-2.5e3,{"b":"x\n"},[],{}],"c":true}""";
        Assert.NotNull(MiniJson.Parse(good));
        // The good text is one object closed by its last character, so each shorter piece of it,
        // the empty one included, is incomplete.
        string[] bad = ["-", "[oops]", "\"\\uZZZZ\"", .. Enumerable.Range(0, good.Length).Select(length => good[..length])];
        Assert.All(bad, text => Assert.Throws<FormatException>(() => MiniJson.Parse(text)));
    }

    [Fact]
    public void NestingIsLimited()
    {
        static string Nested(int depth) => new string('[', depth) + new string(']', depth);

        Assert.NotNull(MiniJson.Parse(Nested(256)));
        // Without a limit, recursion this deep would overflow the stack, which ends the process
        // and cannot be caught.
        Assert.Throws<FormatException>(() => MiniJson.Parse(Nested(1_000_000)));
        Assert.Throws<FormatException>(() => MiniJson.Parse(string.Concat(Enumerable.Repeat("{\"a\":", 1_000_000))));
    }
}
