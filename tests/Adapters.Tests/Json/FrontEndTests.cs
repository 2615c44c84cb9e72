namespace Adapters.Tests.Json;

/// <summary>One test, since engines are bound once in a process.</summary>
public sealed class FrontEndTests
{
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
        Assert.Equal("INJson没有注册", Assert.Throws<Mini.KXNullReferenceException>(() => KXJsonFacade.ToJson(1)).Message);
        Assert.Equal("缺省Json库[✗]: NJson✗ SysJson✗ SSJson✗", KXJsonFacade.Info);
        NJson.Link();
        KXJson.Link();
        KXJson.Link();
        Assert.Equal("ISysJson没有注册", Assert.ThrowsAny<Exception>(() => KXJsonFacade.ToJsonSYS(1)).Message);
        Solo<ISysJson, SysJsonImpl>.Bind();
        Assert.Equal("缺省Json库[NS]: NJson✓ SysJson✓ SSJson✗", KXJsonFacade.Info);

        var plain = new Plain { Id = 1 };
        KXJsonFacadeConfig.UseSSFirst = true;
        Assert.Equal(Whole, KXJsonFacade.ToJson(plain));
        Assert.Equal(1, KXJsonFacade.CloneByJson(plain)!.Id);
        Assert.Equal("b", KXJsonFacade.ToStrDict("""{"a":"b"}""", ssFirst: true)!["a"]);
        Assert.Equal(Whole, Solo<IKXDefaultJson>.One!.ToJson(plain));
        Assert.Equal("ISSJson没有注册", Assert.Throws<Mini.KXNullReferenceException>(() => KXJsonFacade.ToJsonS(1)).Message);
        Assert.NotNull(Solo<IKXArrayPoolSharedCreator>.One!.GetDefaultArrayPool(typeof(char)));

        Assert.Equal(Whole, plain.KXSmartToJson());
        KXSmartJsonExtensionsConfig.UseSSOnly = false;
        Assert.Equal("""{"Id":1}""", plain.KXSmartToJson());
        Assert.Equal(1, Whole.KXSmartFromJson<Plain>()!.Id);
        Assert.Equal($"[{Whole}]", new[] { plain }.KXSmartToJson());
        Assert.Equal($"[{Whole}]", new List<Plain> { plain }.KXSmartToJson());

        var file = Path.Combine(Directory.CreateTempSubdirectory("json-tests").FullName, "new", "plain");
        Assert.Equal((false, Whole.IndentJsonG(), file + ".json"), KXJsonFacade.SaveToYamlOrJson(plain, file));
        Assert.Equal(Whole.IndentJsonG(), File.ReadAllText(file + ".json"));
        Solo<IYamlTool, YamlToolImpl>.Bind();
        Assert.Equal((true, "Id: 1\nName: 青\n"), KXJsonFacade.ToYamlOrJson(plain));
    }
}
