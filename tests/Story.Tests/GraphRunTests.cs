using Engine.Tests.Content;

namespace Story.Tests;

public sealed class GraphRunTests : IDisposable
{
    private readonly World world = new();
    private readonly ContentFolder content = new();
    private readonly List<string> told = [];

    public GraphRunTests()
    {
        Step.Told = told;
        EngineConsole.Written += Note;
    }

    public void Dispose()
    {
        EngineConsole.Written -= Note;
        world.Dispose();
        content.Dispose();
    }

    /// <summary>Says what it is, and fails when asked to.</summary>
    public sealed class Step : K7SimpleNode
    {
        public static List<string> Told = [];

        public string Text = "";
        public float Seconds;
        public bool Fails;
        public K7NodeGraph? Graph2;

        protected internal override async Task DoExecute()
        {
            Told.Add(Text);
            if (Seconds > 0)
                await Frame.Wait(Seconds);
            if (Graph2 is not null)
                await Graph2.Run(K7NodeGraph.K7NodeStartType.OnTrigger);
            if (Fails)
                throw new InvalidOperationException("it was told to");
        }

        public override Task OnGraphTriggerFinished()
        {
            Told.Add($"({Text})");
            return Fails ? throw new InvalidOperationException("it was told to") : Task.CompletedTask;
        }
    }

    /// <summary>Chooses nothing and fails.</summary>
    public sealed class Fork : K7BaseNode
    {
        public override Task<Node?> Play() => throw new InvalidOperationException("a fork without a road");
    }

    [Fact]
    public void Branches_wait_for_the_chain_that_found_them()
    {
        Write("all", """
            - {id: 0, class: K7NodeOnTrigger, out: {next: 1}}
            - {id: 1, class: K7NodeStoryFlag, m_NodeType: Several, out: {direct: 5, "yes": 2}}
            - {id: 2, class: Step, Text: a, Fails: true, out: {next: 3}}
            - {id: 3, class: K7NodeStoryFlag, m_NodeType: Several, m_LogicRelation: Or, out: {direct: 6, "yes": 6, "no": 4}}
            - {id: 4, class: Step, Text: b}
            - {id: 5, class: Step, Text: c}
            - {id: 6, class: Step, Text: d}
            """);
        Play("all");
        Assert.Equal(["a", "b", "c", "d", "(a)", "(b)", "(c)", "(d)"], told.Where(line => line.Length < 4));
    }

    [Fact]
    public void The_player_stands_still_until_the_last_graph_has_ended()
    {
        Write("inner", "- {id: 0, class: K7NodeOnTrigger, out: {next: 1}}\n- {id: 1, class: Step, Text: inner}");
        Write("outer", """
            - {id: 0, class: K7NodeOnTrigger, out: {next: 1}}
            - {id: 1, class: Step, Text: outer, Graph2: ~/inner.asset, out: {next: 2}}
            - {id: 2, class: Step, Text: rest, Seconds: 1}
            """);
        var player = new SceneObject("player").Add<K7PlayerInputControl>();
        var run = Start("outer");
        for (var i = 0; i < 10; i++)
            world.Step(0.05f);
        Assert.Equal((true, false), (told.Contains("rest"), player.Controlable));
        Until(run);
        Assert.True(player.Controlable);
    }

    [Fact]
    public void Nothing_keeps_the_player_for_good()
    {
        Write("fork", "- {id: 0, class: K7NodeOnTrigger, out: {next: 1}}\n- {id: 1, class: Fork}");
        Write("self", "- {id: 0, class: K7NodeOnTrigger, out: {next: 1}}\n- {id: 1, class: Step, Text: again, Graph2: ~/self.asset}");
        Write("circle", "- {id: 0, class: K7NodeOnTrigger, out: {next: 1}}\n- {id: 1, class: Step, out: {next: 1}}");
        Write("none", "- {id: 0, class: K7NodeOnLoad}");
        Write("dark", "- {id: 0, class: K7NodeOnTrigger, out: {next: 1}}\n- {id: 1, class: K7NodeScreenBlack}");
        var player = new SceneObject("player").Add<K7PlayerInputControl>();
        var screen = new SceneObject("screen").Add<StoryScreen>();
        screen.m_Screen = Canvas.Create("canvas").Owner.Add<Image>();
        foreach (var graph in (string[])["fork", "self", "circle", "none", "dark"])
        {
            Play(graph);
            Assert.True(player.Controlable, graph);
        }
        Assert.Contains(told, static line => line.Contains("circle.asset，第2步", StringComparison.Ordinal));
        Assert.Contains("找不到开始节点!type = OnTrigger", told);
        Assert.True(screen.IsDark);
        for (var i = 0; i < 40; i++)
            world.Step(0.05f);
        Assert.False(screen.IsDark);
    }

    private void Write(string name, string nodes) => content.Write($"~/{name}.asset", $"class: K7NodeGraph\nnodes:\n{nodes}\n");

    private void Play(string name) => Until(Start(name));

    private Task Start(string name)
    {
        if (world.Assets.Open.Count == 0)
            content.Open(world);
        return world.Assets.Get<K7NodeGraph>($"Assets/BuildSource/{name}.asset")!.Run(K7NodeGraph.K7NodeStartType.OnTrigger);
    }

    private void Until(Task done)
    {
        for (var i = 0; !done.IsCompleted; i++)
        {
            Assert.True(i < 1000, "the graph doesn't end");
            world.Step(0.05f);
        }
        Assert.Null(done.Exception);
    }

    private void Note(LineKind kind, string text, string? stack) => told.Add(text);
}
