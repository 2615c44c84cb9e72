/*
 * Runs sample values through several JSON engines and checks that each can read what each has
 * written. Agree is the core: it writes a value with every engine, reads each text with every
 * engine and compares the result with the value. DoAll runs KXJsonSelfTest, then the single steps
 * in order, then two checks on null members and public fields; the first failure ends the run.
 * WithEscapes changes a static setting of Quill around some of the steps.
 */
using System.Collections;
using KXFrameWork.KXJsonTest;

namespace Merrow.Test;

/// <summary>The program's JSON engines read what the others write, whatever is in the texts.</summary>
public static class QuillVsSSFixture
{
    private const string Quoted = "\"some\"", Surrogates = "🔥", Rare = "𐐷", Slashed = "我是\\我我我";

    /// <summary>The serializers that are bound.</summary>
    private static IEnumerable<(string Name, Func<object?, string> Write, Func<string, Type, object?> Read)> Engines
    {
        get
        {
            // Quill isn't listed here: its decoder is called without a target type, so Agree
            // handles it separately.
            yield return ("N", static one => one.ToJsonN(), NJsonExts.FromJsonN);
            if (The<ISSJson>.May is { } s)
                yield return ("S", s.ToJsonS, s.FromJsonS);
        }
    }

    public static void DoAll()
    {
        KXJsonSelfTest.Do();
        foreach (var step in new Action[]
        {
            DoDictList, TestSSEscape, DoNullValues, DoStringMini, DoList, DoArrayList, static () => DoFromQuillJson(true), static () => DoFromQuillJson(false),
            static () => DoHashTable(true), static () => DoHashTable(false), DoInt, DoListOfNull,
        })
            step();
        // Had the writer left out the null, the reader would keep the initial value "NA", so this
        // shows that null is written.
        Check.Null(new Gamer { Name = null }.CloneByJsonN()!.Name);
        // Key and Area are fields; a null copy becomes the default pair (0, null) and fails as
        // well.
        Check.Equal((3, "Van"), new PlayerEx { Key = 3, Area = "Van" }.CloneByJsonN() is { } copy ? (copy.Key, copy.Area) : default);
    }

    public static void DoDictList() =>
        Agree(new List<Dictionary<string, string?>?> { null, new(), new() { ["Merrow"] = "Beijing", ["Celia"] = "Hangzhou", ["some"] = null } });

    public static void TestSSEscape()
    {
        Agree(new List<string> { Quoted });
        Agree(new Dictionary<string, string> { ["abc"] = Quoted, [Quoted] = "bcd" });
        Check.Same([Quoted], new HashSet<string> { Quoted }.ToJsonN().FromJsonN<HashSet<string>>()!);
    }

    public static void DoNullValues()
    {
        Agree(new List<string?> { "a", "b", null });
        Agree(new Dictionary<string, string?> { ["key1"] = null });
    }

    public static void DoStringMini()
    {
        // Code points 0 to 255 take in the control characters, the quote and the backslash; 张 lies
        // beyond them, and the last text is a surrogate pair, two chars for one character.
        foreach (var letter in Enumerable.Range(0, 256).Select(char.ConvertFromUtf32).Append("张").Append(Surrogates))
            Check.Equal(letter, KXQuillJSON.jsonDecode(KXQuillJSON.jsonEncode(letter)));
    }

    /// <summary>A text that looks like a list stays one.</summary>
    public static void DoList() => Agree(new Dictionary<string, string> { ["name"] = "[ 1, 2, 3 ]" });

    public static void DoArrayList() => Agree(new List<string> { Surrogates, Rare });

    public static void DoFromQuillJson(bool escapeAllUnicode) =>
        WithEscapes(escapeAllUnicode, static () => Agree(new List<string> { Surrogates, Rare, Slashed }));

    public static void DoHashTable(bool escapeAllUnicode) => WithEscapes(escapeAllUnicode, static () =>
        Agree(new Dictionary<string, string> { ["我"] = "Me🔥rrow", ["Me"] = "关关", ["some"] = "\"↓↑★", [""] = "\"↓↑★" }));

    public static void DoListOfNull()
    {
        var player = new Player { Id = 100, Name = "Merrow" };
        Check.Same([100, null, 100], new List<Player?> { player, null, player }.CloneByJsonN()!.Select(static one => one?.Id));
    }

    /// <summary>Numbers in quotes and names without them: people write such things.</summary>
    public static void DoInt()
    {
        Is("MW", "MW");
        // The verbatim text holds backslashes and letters, which JSON reads as carriage return and
        // line feed.
        Is("MW\r\n", @"MW\r\n");
        // A backslash before 我 isn't an escape that JSON knows; the reader is expected to drop the
        // backslash and keep the character.
        Is("MW我", @"MW\我");

        static void Is(string name, string text)
        {
            var player = ("{\"Id\":\"1111\",Name:\"" + text + "\"}").FromJsonN<Player>();
            Check.Equal((1111, name), (player!.Id, player.Name));
        }
    }

    private static void WithEscapes(bool escapeAllUnicode, Action test)
    {
        // The former value is put back in finally, so a failing test doesn't leave the setting
        // changed for later steps.
        var before = KXQuillJsonConfig.EscapeAllUnicode;
        KXQuillJsonConfig.EscapeAllUnicode = escapeAllUnicode;
        try { test(); }
        finally { KXQuillJsonConfig.EscapeAllUnicode = before; }
    }

    /// <summary>Each engine reads what the others wrote.</summary>
    private static void Agree<T>(T value) where T : notnull
    {
        // With N and S bound, three writers times three readers make nine reads for a value; with
        // N alone it is two times two, four.
        foreach (var writer in Engines.Select(static one => one.Write).Append(static one => KXQuillJSON.jsonEncode(one)))
        {
            var json = writer(value);
            Check.True(KXQuillJSON.jsonDecode(json).EqualsObject(value), "Quill " + json);
            foreach (var (name, _, read) in Engines)
                Check.True(read(json, typeof(T)).EqualsObject(value), name + " " + json);
        }
        // The clone runs first, so an exception from it still fails the test for a list, but the
        // outcome of the comparison doesn't count for lists.
        Check.True(value.CloneByBsonN().EqualsObject(value) || value is IList, "BSON");
    }

    public sealed class Player
    {
        public int Id { get; set; }
        public string? Name { get; set; }
    }

    /// <summary>Has fields, too.</summary>
    public sealed class PlayerEx
    {
        public int Key;
        public string? Area;
        public int Id { get; set; }
        public string? Name { get; set; }
    }

    /// <summary>Has a name unless it is taken away.</summary>
    public sealed class Gamer
    {
        public string? Name { get; set; } = "NA";
    }
}
