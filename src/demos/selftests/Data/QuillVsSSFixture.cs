using System.Collections;
using KXFrameWork.KXJsonTest;

namespace Merrow.Test;

/// <summary>The program's JSON engines read what the others write, whatever is in the texts.</summary>
public static class QuillVsSSFixture
{
    private const string Quoted = "\"some\"", Surrogates = "🔥", Rare = "𐐷", Slashed = "我是\\我我我";

    /// <summary>Those that are bound.</summary>
    private static IEnumerable<(string Name, Func<object?, string> Write, Func<string, Type, object?> Read)> Engines
    {
        get
        {
            yield return ("N", static one => one.ToJsonN(), NJsonExts.FromJsonN);
            if (The<ISSJson>.May is { } s)
                yield return ("S", s.ToJsonS, s.FromJsonS);
        }
    }

    public static void DoAll()
    {
        KXJsonSelfTest.Do();
        var before = KXQuillJsonConfig.EscapeAllUnicode;
        try
        {
            foreach (var escape in new[] { true, false })
            {
                KXQuillJsonConfig.EscapeAllUnicode = escape;
                Agree(new List<string?> { Surrogates, Rare, Slashed, Quoted, null });
                Agree(new Dictionary<string, string?> { ["我"] = "Me🔥rrow", ["Me"] = "关关", ["some"] = "\"↓↑★", [""] = "\"↓↑★", [Quoted] = "bcd", ["none"] = null });
                Agree(new List<Dictionary<string, string?>?> { null, new(), new() { ["Merrow"] = "Beijing", ["Celia"] = "Hangzhou", ["some"] = null } });
                foreach (var letter in Enumerable.Range(0, 256).Select(char.ConvertFromUtf32).Append("张").Append(Surrogates))
                    Check.Equal(letter, KXQuillJSON.jsonDecode(KXQuillJSON.jsonEncode(letter)));
            }
        }
        finally
        {
            KXQuillJsonConfig.EscapeAllUnicode = before;
        }
        Check.Same([Quoted], new HashSet<string> { Quoted }.ToJsonN().FromJsonN<HashSet<string>>()!);
        Check.Null(new Gamer { Name = null }.CloneByJsonN()!.Name);
        Check.Equal((3, "Van"), new PlayerEx { Key = 3, Area = "Van" }.CloneByJsonN() is { } copy ? (copy.Key, copy.Area) : default);
        DoInt();
    }

    /// <summary>Numbers in quotes and names without them: people write such things.</summary>
    public static void DoInt()
    {
        Is("MW", "MW");
        Is("MW\r\n", @"MW\r\n");
        Is("MW我", @"MW\我");

        static void Is(string name, string text)
        {
            var player = ("{\"Id\":\"1111\",Name:\"" + text + "\"}").FromJsonN<Player>();
            Check.Equal((1111, name), (player!.Id, player.Name));
        }
    }

    private static void Agree<T>(T value) where T : notnull
    {
        foreach (var writer in Engines.Select(static one => one.Write).Append(static one => KXQuillJSON.jsonEncode(one)))
        {
            var json = writer(value);
            Check.True(KXQuillJSON.jsonDecode(json).EqualsObject(value), "Quill " + json);
            foreach (var (name, _, read) in Engines)
                Check.True(read(json, typeof(T)).EqualsObject(value), name + " " + json);
        }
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
