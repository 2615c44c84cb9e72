using Engine.Tests.Content;
using QinglanValley;
using ZiruZudidu;
using ZiruZudidu.Scripts.StoryNodes;

namespace Story.Tests;

/// <summary>The six plays of the stage in the fog, and the bill from which they are chosen.</summary>
public sealed class FilmTests : ScreenTest
{
    private const string Playbill = "Assets/ZiruZudidu/19Z测试剧本/19z测试剧本.asset";

    private readonly CameraBrain brain;
    private readonly VirtualCamera lobby;

    public FilmTests()
    {
        World.Assets.Get<SceneObject>("Assets/BuildSource/Prefabs/Audio.prefab")!.Instantiate();
        brain = new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>().Owner.Add<CameraBrain>();
        lobby = new SceneObject("lobby").Add<VirtualCamera>();
        lobby.Transform.Position = new(50, 5, 0);
        Wait(0.1f);
    }

    public static TheoryData<string> Films => ["duanchi", "duochuan", "lingxiang", "chuiting", "yijian", "tingqi"];

    [Theory]
    [MemberData(nameof(Films))]
    public void A_film_leaves_the_screen_as_it_found_it(string name)
    {
        var film = Start(Key(name), new());
        Until(() => brain.ActiveCamera != lobby);
        Read(film);
        CheckScreen();
    }

    [Fact]
    public void Wherever_a_film_is_broken_off_it_ends_before_its_next_step()
    {
        for (var step = 0; ; step++)
        {
            using var cancel = new CancellationTokenSource();
            var steps = 0;
            var film = Start(Key("tingqi"), cancel);
            Read(film, () =>
            {
                if (steps++ == step * 40)
                    cancel.Cancel();
            });
            CheckScreen();
            if (!cancel.IsCancellationRequested)
                return;
            // A wait that is broken off tells so.
            Errors.Clear();
        }
    }

    [Fact]
    public void The_playbill_shows_what_was_chosen_and_asks_again()
    {
        var film = Start(Playbill, new());
        var (chosen, said) = (new Queue<int>([2, 0, 2, 0, 0]), new List<string>());
        Read(film, () =>
        {
            if (UIManager.Instance.GetWindow<UI.DialogPanelUI>() is not { } talk)
                return;
            if (said.LastOrDefault() != talk.dialogText.Text)
                said.Add(talk.dialogText.Text);
        }, chosen);
        Assert.Contains(said, line => line.StartsWith("《铃响三声》", StringComparison.Ordinal));
        Assert.Contains(said, line => line.StartsWith("《断尺夜》", StringComparison.Ordinal));
        CheckScreen();
    }

    [Theory]
    [InlineData(true, 0.5f + 1 + 0.2f + 0.4f)]
    [InlineData(false, 0.5f + 1)]
    public void Work_in_order_adds_up_and_work_at_once_takes_as_long_as_the_longest(bool inOrder, float seconds)
    {
        StoryNodeHold[] work = [new(0.5f, 1), new(0.2f, 0.4f)];
        StorySimpleNode node = inOrder
            ? new StoryInOrderNode { InOrderItems = [.. work.Select(hold => new InOrderItem { Delay = hold.Delay, Node = hold.Work })] }
            : new StoryParallelNode { ParallelItems = [.. work.Select(hold => new ParallelItem { Delay = hold.Delay, Node = hold.Work })] };
        var begun = World.Time.Now;
        var done = node.DoExecute(new());
        Until(() => done.IsCompleted);
        Assert.Equal(seconds, World.Time.Now - begun, 0.1f);
    }

    [Fact]
    public void Work_that_fails_ends_the_wait_for_the_rest()
    {
        var parallel = new StoryParallelNode { ParallelItems = [new() { Node = new StoryHoldNodeInner { m_WaitTime = 5 } }, new() { Delay = 0.5f }] }.DoExecute(new());
        var inOrder = new StoryInOrderNode { InOrderItems = [new() { Delay = 0.5f }, new() { Node = new StoryHoldNodeInner { m_WaitTime = 5 } }] }.DoExecute(new());
        Wait(0.7f);
        Assert.True(parallel.IsFaulted && inOrder.IsFaulted);
    }

    [Fact]
    public void A_film_goes_on_after_a_step_that_fails_and_never_plays_itself()
    {
        using var content = new ContentFolder();
        content.Write("~/own/self.asset", """
            class: StoryGraph
            nodes:
            - {id: 0, class: StoryHoldNode, inner: {m_WaitTime: 50}}
            - {id: 1, class: StoryNodeOnLoad, out: {m_Next: 2}}
            - {id: 2, class: StoryNodeSubGraph, m_SubGraph: ~/own/self.asset, out: {m_Next: 3}}
            - {id: 3, class: StoryNodeMove, m_MoveNodeInfo: {roleKey: {m_BindingKey: 谁}}, out: {m_Next: [4, 0]}}
            - {id: 4, class: StoryHoldNode, inner: {m_WaitTime: 2}}
            """);
        content.Open(World);
        var (film, begun) = (Start("Assets/BuildSource/own/self.asset", new()), World.Time.Now);
        Until(() => film.IsCompleted);
        Assert.Equal(2, World.Time.Now - begun, 0.1f);
        Assert.Contains(Errors, line => line.Contains("self plays itself", StringComparison.Ordinal));
        Assert.Contains(Errors, line => line.Contains("未找到谁的对象", StringComparison.Ordinal));
        Errors.Clear();
    }

    private static string Key(string film) => $"Assets/BuildSource/EventsGraph/films/{film}.asset";

    private Task Start(string key, CancellationTokenSource cancel)
    {
        if (!World.Scenes.Open.Any(scene => scene.Name == StoryGraph.Stage))
            World.Scenes.Active = World.Scenes.Load(StoryGraph.Stage, add: true).Result!;
        return World.Assets.Get<StoryGraph>(key)!.Run(StoryGraph.StoryNodeStartType.OnLoad, cancel);
    }

    /// <summary>Reads and answers like a player in a hurry, until the film has ended.</summary>
    private void Read(Task film, Action? each = null, Queue<int>? answers = null) => Until(() =>
    {
        each?.Invoke();
        if (film.IsCompleted)
            return true;
        if (UIManager.Instance.GetWindow<UI.DialogPanelUI>() is not { } talk || !talk.dialogPanel.ActiveInHierarchy)
            return false;
        if (talk.selectButtons[0].Owner.ActiveInHierarchy)
            talk.selectButtons[answers!.Dequeue()].Click();
        else
            talk.coverButton.Click();
        return false;
    }, mostSeconds: 300);

    private void CheckScreen()
    {
        Wait(0.1f);
        Assert.Empty(UIManager.Instance.GetAllWindowList());
        Assert.Equal(lobby, brain.ActiveCamera);
        Assert.Equal(lobby.Transform.Position, brain.Transform.Position);
        Assert.Equal(new(BlendStyle.EaseInOut, 1), brain.DefaultBlend);
    }

    private sealed record StoryNodeHold(float Delay, float Seconds)
    {
        public StoryHoldNodeInner Work => new() { m_WaitTime = Seconds };
    }
}
