namespace Screens.Tests;

public sealed class DotManagerTests
{
    [Fact]
    public void Only_what_was_asked_for_hears_the_answer()
    {
        using var game = new ScreenTest();
        var heard = new List<string>();
        var dots = new DotManager();
        dots.AddNode("lobby", "", "", isShown => heard.Add($"lobby {isShown}"));
        dots.AddNode("mail", "lobby", "", isShown => heard.Add($"mail {isShown}"));
        dots.CheckNode("lobby");
        dots.CheckNode("mail");
        Assert.Equal(["lobby False"], heard);

        dots.AddNode("lobby", "", "", null);
        dots.AddNode("task", "nowhere", "", null);
        Assert.Collection(
            game.Errors, error => Assert.StartsWith("节点:lobby已经存在!", error), error => Assert.StartsWith("节点:task的父节点nowhere不存在!", error));
        game.Errors.Clear();
        dots.RemoveNode("lobby");
        dots.CheckNode("lobby");
        Assert.Single(heard);
    }
}
