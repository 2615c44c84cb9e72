/*
 * Checks small helpers that have little to do with each other: angles, random numbers, rich text,
 * a dictionary, searches in the scene, frame listeners and calls to services. Each test calls its
 * helper and compares the result. Greeter at the end is the service that the last test calls by
 * method name.
 */
using K7.BattleSystem.BasePojo;
using K7.FakeServer;
using K7.Middleware;
using Ruvo2.Middleware;
using MiddlewareTools = Ruvo2.Middleware.Tools;

namespace Client.Tests;

public sealed class ToolTests : IDisposable
{
    private readonly GameWorld game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// With x to the right and y up, angles grow clockwise: (1, 0) is 90 and (-1, 0) is 270.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0), InlineData(1, 0, 90), InlineData(0, -1, 180), InlineData(-1, 0, 270)]
    public void Angles_go_round_from_the_top(float x, float y, float angle) => Assert.Equal(angle, MiddlewareTools.Angle(new(x, y)), 3);

    [Theory]
    [InlineData(355, true), InlineData(10, true), InlineData(20, false), InlineData(325, false)]
    public void A_sector_may_lie_across_zero(float degrees, bool isIn)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        // The cases fit a sector with its middle at 350 and a whole width of 40, from 330 over 0
        // to 10. Here degrees count from the x axis, as cos and sin have it.
        Assert.Equal(isIn, MiddlewareTools.InRange(new(cos, sin), 350, 0, 40));
    }

    [Fact]
    public void Low_numbers_come_more_often()
    {
        var numbers = Enumerable.Range(0, 20_000).Select(_ => ToolsSharedEx.GetImbalancedRandom(10, 0)).ToArray();
        Assert.All(numbers, number => Assert.InRange(number, 0, 10));
        // With 20,000 draws the share strays by about 0.0025, so chance alone hardly leaves this
        // band. An even spread would give about 0.5.
        Assert.InRange(numbers.Count(number => number < 5) / 20_000.0, 0.85, 0.9);
        Assert.Equal(3, ToolsSharedEx.GetImbalancedRandomInt(3, 3));
    }

    [Fact]
    public void A_coloured_text_falls_into_coloured_characters()
    {
        var text = new EngineRichTextTool("a<color=red>bc</color>d");
        // Tags add nothing to the length, and each coloured character gets a pair of tags of its
        // own.
        Assert.Equal(["a", "<color=red>b</color>", "<color=red>c</color>", "d"], Enumerable.Range(0, text.GetLength()).Select(text.GetChar));
        Assert.Equal(1, new EngineRichTextTool("a<color=red>").GetLength());
    }

    [Fact]
    public void Several_values_of_a_key_stay_together()
    {
        var values = new MultiDictionary<string, int> { { "a", 1 }, { "b", 2 }, { "a", 3 } };
        Assert.Equal([1, 3], values["a"]);
        Assert.True(values.Remove("a", 1));
        Assert.Equal([3], values["a"]);
        Assert.False(values.Remove("b", 9));
        // The key goes with its last value, so Contains is false below.
        Assert.True(values.Remove("a", 3));
        Assert.Equal((false, 1, 1), (values.Contains("a"), values.Count, values["b"].Count));
    }

    [Fact]
    public void Names_are_found_at_any_depth()
    {
        var root = new SceneObject("root");
        var first = new SceneObject("Btn1", root.Transform);
        var inner = new SceneObject("Btn2", first.Transform);
        _ = new SceneObject("Btn2", root.Transform);
        // The search goes depth first: the Btn2 inside Btn1 comes before the one beside it.
        Assert.Same(inner.Transform, EngineUtil.FindChildByName(root.Transform, "Btn2"));
        // This search is content with part of a name and gives all matches.
        Assert.Equal(["Btn1", "Btn2", "Btn2"], KXEngineTools.FindChild(root.Transform, "Btn").Select(found => found.Owner.Name));
    }

    [Fact]
    public void Invented_names_have_two_parts()
    {
        var names = new RandomNameTool();
        Assert.All(Enumerable.Range(0, 100).Select(_ => names.Next()), name => Assert.InRange(name.Length, 3, 4));
    }

    [Fact]
    public void Bundles_know_their_folders()
    {
        Assert.Equal("Assets/BuildSource/Configs", ConStr.ABFolderDict["configs"]);
        Assert.Equal("Assets/Corvane2021/Corvane.Lumo", ConStr.ABFolderDict["demo_lumo"]);
        Assert.False(ConStr.NeedSkip($"Assets/Scenes/ABScenes/MainScene{Scene.Extension}"));
        Assert.True(ConStr.NeedSkip($"Assets/Scenes/Start{Scene.Extension}"));
    }

    [Fact]
    public void Listeners_of_frames_need_no_component()
    {
        var frames = 0;
        BehaviourUtility.AddUpdateListener(Count);
        game.World.Step();
        game.World.Step();
        // A different delegate from the one added may be passed here; it is equal because target
        // and method are the same.
        BehaviourUtility.RemoveUpdateListener(Count);
        game.World.Step();
        Assert.Equal(2, frames);

        void Count() => frames++;
    }

    [Fact]
    public void Calls_are_answered_by_services_of_the_program()
    {
        TolvarCenter.BootDefault();
        TolvarCenter.ScanType(typeof(Greeter));
        List<string?> heard = [];
        Call("Greet");
        Call("Sing");
        Call("Fail");
        // No service has Sing, which gives 1001. Fail throws, which gives 1003, and its text is
        // cut off so that only the code is compared.
        Assert.Equal(["林晚，你好", "1001 找不到 string Sing(string)", "1003"], heard.Select(line => line!.StartsWith("1003", StringComparison.Ordinal) ? "1003" : line));

        // A good answer goes in as it is, an error with its code in front.
        void Call(string method) => FakeServerAgent.Instance.CallEx<string, string>("林晚", heard.Add, (code, text) => heard.Add($"{code} {text}"), method);
    }
}

[KXService]
public static class Greeter
{
    [KXRPC]
    public static string Greet(string name) => $"{name}，你好";

    [KXRPC]
    public static string Fail(string name) => throw new InvalidOperationException(name);
}
