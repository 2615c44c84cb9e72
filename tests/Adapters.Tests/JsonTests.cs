/*
 * Takes small objects, vectors and collections through the JSON engines and compares the texts and
 * the copies that come back. EngineTests calls the engines directly, by extension methods or by
 * their Instance, and needs nothing bound. FrontEndTests goes through KXJsonFacade and the smart
 * extensions, which pick an engine from what is bound and from static flags. Its single test is
 * therefore a sequence: each step relies on the bindings and flags that the steps before it have
 * left.
 */
using System.Collections;
using Engine;
using Newtonsoft.Json;

namespace Adapters.Tests.Json;

public sealed class EngineTests
{
    /// <summary>
    /// A surrogate pair, Chinese text and symbols, then CR, LF, a backslash and a quote, so both
    /// encoding and escaping are put to the test.
    /// </summary>
    private const string Awkward = "a🔥b关c▲▼\r\n\\\"";

    public sealed class Hero
    {
        /// <summary>
        /// A field, while the other members are properties. The simple engine's test relies on that
        /// difference.
        /// </summary>
        public int Id;
        /// <summary>
        /// The initial value tells a member that was absent from the text (stays "NA") from one
        /// that was read as null.
        /// </summary>
        public string? Title { get; set; } = "NA";
        public string? Name { get; set; }
        public int? Age { get; set; }
        public byte[]? Data { get; set; }
        public List<string?>? Homes { get; set; }
        public Dictionary<string, string?>? Props { get; set; }
    }

    /// <summary>
    /// A record compares by value, so one Assert.Equal covers all components. B also covers a
    /// nullable vector.
    /// </summary>
    public sealed record Place(Vector2 A, Vector3? B, Vector4 C, Quaternion D);

    [Fact]
    public void Objects_come_back_whole()
    {
        var hero = new Hero
        {
            Id = 100,
            Name = Awkward,
            Data = [],
            Homes = [Awkward, null],
            Props = new() { ["a"] = "1", ["b"] = null },
        };
        // The three ways must agree: through text, through the JSON clone and through the BSON
        // clone. Strict equivalence also keeps the empty Data from coming back as null.
        foreach (var copy in new[] { hero.ToJsonN().FromJsonN<Hero>(), hero.CloneByJsonN(), hero.CloneByBsonN() })
            Assert.Equivalent(hero, copy, strict: true);
        // BSON writes an array as a document with index keys, so a list at the root is a case of
        // its own.
        Assert.Equal(["a", "b"], new List<string> { "a", "b" }.CloneByBsonN()!);

        // Texts leave null members out, so a new object's own value stays.
        hero.Title = null;
        Assert.Equal("NA", hero.ToJsonN().FromJsonN<Hero>()!.Title);
        // Clones do carry the null, which overwrites the "NA" of the new object.
        Assert.Null(hero.CloneByJsonN()!.Title);
        Assert.Null(hero.CloneByBsonN()!.Title);
    }

    [Fact]
    public void Vectors_are_their_components()
    {
        Assert.Equal("""{"x":1.0,"y":2.0,"z":3.0}""", new Vector3(1, 2, 3).ToJsonN());
        // Components that the text doesn't name become 0.
        Assert.Equal(new Vector3(0, 2, 0), """{"y":2}""".FromJsonN<Vector3>());
        // A null for a vector that can't be null gives the default value instead of an exception.
        Assert.Equal(default, """{"A":null}""".FromJsonN<Place>()!.A);
        var place = new Place(new(1, 2), new(1.5f, 2, 3), new(1, 2, 3, 4), new(4, 3, 2, 1));
        foreach (var copy in new[] { place.ToJsonN().FromJsonN<Place>(), place.CloneByJsonN(), place.CloneByBsonN() })
            Assert.Equal(place, copy);

        Assert.Equal("""{"a":1}""", new { a = 1, b = (string?)null }.ToJsonN());
        // The line ends are made equal first, since indented text may use those of the platform.
        Assert.Equal("{\n  \"a\": 1\n}", new { a = 1 }.ToJsonN(indented: true).ReplaceLineEndings("\n"));

        // Each vector type has its own switch: with Vector3 off, the converter still takes
        // Quaternion.
        var others = new VectorConverterG { EnableVector3 = false };
        Assert.False(others.CanConvert(typeof(Vector3)));
        Assert.True(others.CanConvert(typeof(Quaternion)));
    }

    [Fact]
    public void Texts_that_cannot_be_read_are_kept_for_their_owner_alone()
    {
        // Each text breaks off after the colon and throws. 25 failures are more than the 20 that
        // are kept, so the limit shows.
        for (var i = 0; i < 25; i++)
            Assert.ThrowsAny<JsonException>(() => "{\"token\":".FromJsonN<Hero>());
        var folder = PlatformAware.InTemp("ErrJson");
        var kept = Directory.GetFiles(folder, "*.json");
        Assert.Equal(20, kept.Length);
        Assert.Equal(20, Directory.GetFiles(folder, "*.txt").Length);
        Assert.Equal("{\"token\":", File.ReadAllText(kept[0]));
        // Failures are kept in pairs of the same name: the text in .json, the full name of the
        // wanted type in .txt.
        Assert.Equal(typeof(Hero).FullName, File.ReadAllText(Path.ChangeExtension(kept[0], ".txt")));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(kept[0]));
    }

    [Fact]
    public void Untyped_json_can_go_through_this_engine()
    {
        var json = QuillJsonByNImpl.Instance;
        // A Hashtable has no order of its own, so only sorting makes the text predictable, and it
        // has to reach the inner table too.
        Assert.Equal("""{"a":{"c":1,"d":2},"b":3}""",
            json.toJson(new Hashtable { ["b"] = 3, ["a"] = new Hashtable { ["d"] = 2, ["c"] = 1 } }, sort: true));
        Assert.Equal("""{"a":"1","b":"2"}""", json.toJson(new Dictionary<string, string> { ["b"] = "2", ["a"] = "1" }, sort: true));
        // Sorting concerns keys only; the elements of a list stay where they are.
        Assert.Equal("[2,1]", json.toJson(new[] { 2, 1 }, sort: true));
        Assert.Equal(new ArrayList { "a", "b" }, json.stringArrayListFromJson("""["a","b"]"""));
        Assert.Throws<NotImplementedException>(() => json.hashtableFromJson("{}"));
    }

    [Fact]
    public void The_simple_engine_takes_fields()
    {
        var json = SysJsonImpl.Instance.ToJsonSYS(new Hero { Id = 7, Name = "青" });
        // Title is "NA" and Name is set, yet neither is written, because this engine leaves
        // properties out.
        Assert.Equal("""{"Id":7}""", json);
        Assert.Equal(7, SysJsonImpl.Instance.FromJsonSYS<Hero>(json)!.Id);
        Assert.Equal("""{"x":1,"y":2}""", SysJsonImpl.Instance.ToJsonSYS(new Vector2(1, 2)));
    }
}

/// <summary>One test, since engines are bound once in a process.</summary>
public sealed class FrontEndTests
{
    /// <summary>
    /// One field and one property, so the text shows which kind of engine wrote it: both members,
    /// or Id alone.
    /// </summary>
    [Serializable]
    public sealed class Plain
    {
        public int Id;
        public string Name { get; set; } = "青";
    }

    private const string Whole = """{"Id":1,"Name":"青"}""";

    [Fact]
    public void Engines_serve_as_soon_as_they_are_bound()
    {
        // This has to come before the first binding, as nothing here takes a binding back.
        Assert.Equal("INJson没有注册", Assert.Throws<Mini.KXNullReferenceException>(() => KXJsonFacade.ToJson(1)).Message);
        Assert.Equal("缺省Json库[✗]: NJson✗ SysJson✗ SSJson✗", KXJsonFacade.Info);
        NJson.Link();
        KXJson.Link();
        // Linking a second time must change nothing.
        KXJson.Link();
        Assert.Equal("ISysJson没有注册", Assert.ThrowsAny<Exception>(() => KXJsonFacade.ToJsonSYS(1)).Message);
        Solo<ISysJson, SysJsonImpl>.Bind();
        Assert.Equal("缺省Json库[NS]: NJson✓ SysJson✓ SSJson✗", KXJsonFacade.Info);

        var plain = new Plain { Id = 1 };
        KXJsonFacadeConfig.UseSSFirst = true;
        // UseSSFirst is only a preference: SSJson isn't bound, so another engine answers. ToJsonS
        // below asks for SSJson by name and throws instead.
        Assert.Equal(Whole, KXJsonFacade.ToJson(plain));
        Assert.Equal(1, KXJsonFacade.CloneByJson(plain)!.Id);
        Assert.Equal("b", KXJsonFacade.ToStrDict("""{"a":"b"}""", ssFirst: true)!["a"]);
        Assert.Equal(Whole, Solo<IKXDefaultJson>.One!.ToJson(plain));
        Assert.Equal("ISSJson没有注册", Assert.Throws<Mini.KXNullReferenceException>(() => KXJsonFacade.ToJsonS(1)).Message);
        Assert.NotNull(Solo<IKXArrayPoolSharedCreator>.One!.GetDefaultArrayPool(typeof(char)));

        Assert.Equal(Whole, plain.KXSmartToJson());
        KXSmartJsonExtensionsConfig.UseSSOnly = false;
        // With the flag off, a single object goes to the engine that writes fields only, while
        // arrays and lists below still come out with both members.
        Assert.Equal("""{"Id":1}""", plain.KXSmartToJson());
        Assert.Equal(1, Whole.KXSmartFromJson<Plain>()!.Id);
        Assert.Equal($"[{Whole}]", new[] { plain }.KXSmartToJson());
        Assert.Equal($"[{Whole}]", new List<Plain> { plain }.KXSmartToJson());

        // The folder "new" doesn't exist yet, so saving has to create it. The extension is added
        // by the call, which picks JSON as long as no YAML tool is bound.
        var file = Path.Combine(Directory.CreateTempSubdirectory("json-tests").FullName, "new", "plain");
        Assert.Equal((false, Whole.IndentJsonG(), file + ".json"), KXJsonFacade.SaveToYamlOrJson(plain, file));
        Assert.Equal(Whole.IndentJsonG(), File.ReadAllText(file + ".json"));
        Solo<IYamlTool, YamlToolImpl>.Bind();
        Assert.Equal((true, "Id: 1\nName: 青\n"), KXJsonFacade.ToYamlOrJson(plain));
    }
}
