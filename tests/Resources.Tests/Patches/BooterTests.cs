using Booter;
using GameCode = KXFrameWork.Code.Program;

namespace Resources.Tests.Patches;

public sealed class BooterTests : UpdatedGame
{
    private readonly HotPatchingUI screen;

    public BooterTests()
    {
        GameCode.Starts = 0;
        var root = new SceneObject("Booter");
        root.Active = false;
        screen = root.Add<HotPatchingUI>();
        screen.m_Slider = New<ProgressBar>("Bar");
        screen.m_Text = New<Label>("Text");
        screen.m_SpeedText = New<Label>("Speed");
        screen.m_ContentPanel = New<HotFixContentPanel>("Panel");
        screen.m_MessageBoxPanel = New<MessageBox>("Box");
        var (panel, box) = (screen.m_ContentPanel, screen.m_MessageBoxPanel);
        (panel.ConfirmButton, panel.CancelButton, panel.Content, panel.HintText) = (New<Button>("1"), New<Button>("2"), New<Label>("3"), New<Label>("4"));
        (box.ConfirmButton, box.CancelButton, box.Text, box.Title) = (New<Button>("1"), New<Button>("2"), New<Label>("3"), New<Label>("4"));
        (panel.Owner.Active, box.Owner.Active) = (false, false);

        T New<T>(string name) where T : Engine.Component, new() => new SceneObject(name, root.Transform).Add<T>();
    }

    /// <summary>How two new files arrive, what the player answers to each question, and whether he plays with them afterwards.</summary>
    [Theory]
    [InlineData("whole", "", true)]
    [InlineData("pieces", "", true)]
    [InlineData("damaged whole", "retry", true)]
    [InlineData("cut cut whole", "retry retry", true)]
    [InlineData("404 whole", "retry", true)]
    [InlineData("endless", "play", false)]
    [InlineData("bomb", "play", false)]
    [InlineData("404", "retry play", false)]
    [InlineData("damaged", "play", false)]
    public void The_game_starts_with_all_new_files_or_none(string manners, string answers, bool updated)
    {
        Write("CodeBooter/H/a.txt", "old a");
        Publish(("a.txt", "new a", "whole"), ("b.txt", "new b", manners));
        Boot(answers);
        Assert.Equal(updated ? ("new a", "new b") : ("old a", null), (Text("CodeBooter/H/a.txt"), Text("CodeBooter/H/b.txt")));
        Assert.Equal(updated, Text("gameversion.xml") is not null);

        // What has arrived by now isn't asked for again.
        var asked = Host.Asked.Count(path => path.EndsWith("a.txt", StringComparison.Ordinal));
        UpdateServer.IsSkipped = false;
        Publish(("a.txt", "new a", "whole"), ("b.txt", "new b", "whole"));
        Boot("");
        Assert.Equal(("new a", "new b"), (Text("CodeBooter/H/a.txt"), Text("CodeBooter/H/b.txt")));
        Assert.Equal(asked, Host.Asked.Count(path => path.EndsWith("a.txt", StringComparison.Ordinal)));
    }

    /// <summary>What developers put beside it stays.</summary>
    [Fact]
    public void A_file_that_is_published_no_more_goes()
    {
        Write("CodeBooter/H/own.txt", "own");
        Publish(("a.txt", "a", "whole"), ("b.txt", "b", "whole"));
        Boot("");
        Publish(("b.txt", "b", "whole"));
        Boot("");
        Assert.Equal((null, "b", "own"), (Text("CodeBooter/H/a.txt"), Text("CodeBooter/H/b.txt"), Text("CodeBooter/H/own.txt")));
        Publish();
        Boot("");
        Assert.Null(Text("CodeBooter/H/b.txt"));
    }

    [Theory]
    [InlineData("404", "no index")]
    [InlineData("whole", "<gameversion v='1'><patches v='many'/></gameversion>")]
    [InlineData("whole", "<html>Welcome to our hotel</html>")]
    [InlineData("whole", "<!DOCTYPE g [<!ENTITY a 'aaaaaaaaaa'>]><gameversion v='&a;'/>")]
    [InlineData("whole", "<gameversion v='1'><patches v='1'><patch name='x' md5='00' url='{0}/CodeBooter/../../escaped.txt' folder='CodeBooter'/></patches></gameversion>")]
    [InlineData("whole", "<gameversion v='1'><patches v='1'><patch name='x' md5='00' url='{0}/x.txt' folder='/x.txt'/></patches></gameversion>")]
    [InlineData("whole", "<gameversion v='1'><patches v='1'><patch name='x' md5='00' url='{0}/x.txt'/></patches></gameversion>")]
    public void An_index_that_is_no_good_is_one_line_and_a_question(string manners, string index)
    {
        Host.Serve("/rv58index/veloratest/gameversion.xml", index.Replace("{0}", Host.Address), manners);
        Boot("play");
        Assert.Single(Errors);
        Assert.False(File.Exists(Path.Combine(Folder, "../escaped.txt")));
        Assert.Null(Text("gameversion.xml"));
    }

    /// <summary>A template names the index, and mods have templates, too.</summary>
    [Fact]
    public void The_index_takes_the_place_of_no_other_file()
    {
        Write("Host/players.db", "players");
        screen._indexFile = "gameversion.xml?/../Host/players.db";
        Host.Serve("/rv58index/veloratest/" + screen._indexFile, "<gameversion v='1'><patches v='7' content=''/></gameversion>");
        Boot("");
        Assert.Equal("players", Text("Host/players.db"));
        Assert.NotNull(Text("gameversion.xml"));
    }

    private void Boot(string answers)
    {
        var left = new Queue<string>(answers.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        var starts = GameCode.Starts;
        var done = screen.CheckVersion();
        Until(() =>
        {
            if (screen.m_ContentPanel.Owner.Active)
                screen.m_ContentPanel.ConfirmButton.Click();
            // He answers once the other file is there, whichever download was the first.
            if (screen.m_MessageBoxPanel.Owner.Active && !screen.m_Text.Text.Contains("0/2", StringComparison.Ordinal))
                (left.Dequeue() == "retry" ? screen.m_MessageBoxPanel.ConfirmButton : screen.m_MessageBoxPanel.CancelButton).Click();
            return done.IsCompleted;
        });
        World.Complete(done);
        Assert.Empty(left);
        Assert.Equal(starts + 1, GameCode.Starts);
    }

    private void Publish(params (string Name, string Text, string Manners)[] files)
    {
        var patches = files.Select(file =>
        {
            var url = Host.Serve($"/static/7/CodeBooter/H/{file.Name}", file.Text, file.Manners);
            return $"<patch name='{file.Name}' url='{url}' folder='CodeBooter' platform='ios' md5='{Md5(file.Text)}' size='0.01'/>";
        });
        Host.Serve("/rv58index/veloratest/gameversion.xml", $"\uFEFF<gameversion v='1.2'><patches v='7' content='news'>{string.Concat(patches)}</patches></gameversion>");
    }

    private static void Write(string place, string text)
    {
        var file = Path.Combine(Folder, place);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }
}
