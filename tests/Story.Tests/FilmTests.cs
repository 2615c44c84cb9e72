/*
 * Plays whole films and their parts on a real stage scene, and checks that they leave windows and
 * cameras as they were. FilmTests starts story graphs and reads them like a player, frame by
 * frame, until their tasks end. The classes after it look at the parts alone: the dialog window,
 * the timeline that stops for unread lines, and the cast with its cameras. The tests rest on
 * simulated time, so the order of waiting, clicking and checking matters in them.
 */
using Engine.Tests.Content;
using QinglanValley;
using Scripts.GameMap.TimelineExtend;
using ZiruZudidu;
using ZiruZudidu.Scripts.StoryNodes;

namespace Story.Tests;

/// <summary>The six plays of the stage in the fog, and the bill from which they are chosen.</summary>
public sealed class FilmTests : ScreenTest
{
    private const string Playbill = "Assets/ZiruZudidu/19Z测试剧本/19z测试剧本.asset";

    private readonly CameraBrain brain;
    /// <summary>
    /// This camera belongs to no film. It has to be the active one before a film begins and again
    /// after it has ended, which CheckScreen verifies.
    /// </summary>
    private readonly VirtualCamera lobby;

    public FilmTests()
    {
        World.Assets.Get<SceneObject>("Assets/BuildSource/Prefabs/Audio.prefab")!.Instantiate();
        brain = new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>().Owner.Add<CameraBrain>();
        lobby = new SceneObject("lobby").Add<VirtualCamera>();
        // The place is away from the origin, so a brain that was never moved back can't pass for
        // one that was.
        lobby.Transform.Position = new(50, 5, 0);
        // The brain needs a moment to take up the lobby camera; without it a film would begin from
        // an undefined view.
        Wait(0.1f);
    }

    public static TheoryData<string> Films => ["duanchi", "duochuan", "lingxiang", "chuiting", "yijian", "tingqi"];

    [Theory]
    [MemberData(nameof(Films))]
    public void A_film_leaves_the_screen_as_it_found_it(string name)
    {
        var film = Start(Key(name), new());
        // Waiting until a film camera has taken over makes sure that the final check sees a return
        // and not a film that never touched the camera.
        Until(() => brain.ActiveCamera != lobby);
        Read(film);
        CheckScreen();
    }

    [Fact]
    public void Wherever_a_film_is_broken_off_it_ends_before_its_next_step()
    {
        // Each round plays the film from its beginning and breaks it off 40 looks later than the
        // round before: at look 0, then 40, then 80. The loop has no limit of its own and ends
        // when the film is over before its turn to be cancelled comes.
        for (var step = 0; ; step++)
        {
            using var cancel = new CancellationTokenSource();
            // Counts the looks that Read takes at the film, one each time its condition is asked,
            // and not the nodes of the film.
            var steps = 0;
            var film = Start(Key("tingqi"), cancel);
            Read(film, () =>
            {
                if (steps++ == step * 40)
                    cancel.Cancel();
            });
            CheckScreen();
            // Nothing was cancelled, so the film was played to its end and there is no later place
            // left to try.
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
        // Two plays are chosen, with an answer to the question after each. The answers must stand
        // in the order in which they are needed, because Read looks only at the first one left.
        var (chosen, said) = (new Queue<string>(["《铃响三声》", "再点一出。", "《断尺夜》", "像。"]), new List<string>());
        Read(film, () =>
        {
            // Between lines and plays there may be no dialog window, and then nothing is noted.
            if (UIManager.Instance.GetWindow<UI.DialogPanelUI>() is not { } talk)
                return;
            // This is asked again and again while one line stands on the screen, so a text is
            // added only when it differs from the last one.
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
        // In order, the times are 0.5 + 1 + 0.2 + 0.4 = 2.1 seconds. At once, the first takes 1.5
        // and the second 0.6, so the whole takes 1.5.
        StoryNodeHold[] work = [new(0.5f, 1), new(0.2f, 0.4f)];
        // Both kinds of node get the same delays and holds, so the difference in time comes from
        // the node alone.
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
        // An item without a Node fails when its delay of 0.5 seconds is over. In the parallel node
        // the hold of 5 seconds is running by then, and its end must not be waited for.
        var parallel = new StoryParallelNode { ParallelItems = [new() { Node = new StoryHoldNodeInner { m_WaitTime = 5 } }, new() { Delay = 0.5f }] }.DoExecute(new());
        // Here the failing item comes first, so the hold after it must not begin.
        var inOrder = new StoryInOrderNode { InOrderItems = [new() { Delay = 0.5f }, new() { Node = new StoryHoldNodeInner { m_WaitTime = 5 } }] }.DoExecute(new());
        // 0.7 seconds are past the failure at 0.5 and far from the end of the hold at 5.
        Wait(0.7f);
        Assert.True(parallel.IsFaulted && inOrder.IsFaulted);
    }

    [Fact]
    public void A_film_goes_on_after_a_step_that_fails_and_never_plays_itself()
    {
        using var content = new ContentFolder();
        // The film starts at node 1 because of its class, though node 0 stands first. Node 2 names
        // the graph itself and node 3 a role that nobody has; each reports an error and the film
        // goes on. Node 3 leads to 4 and 0, and the total time shows which one is followed: 2
        // seconds and not 50.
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
        // Only the hold of node 4 takes time, so the steps that failed mustn't have cost any.
        Assert.Equal(2, World.Time.Now - begun, 0.1f);
        Assert.Contains(Errors, line => line.Contains("self plays itself", StringComparison.Ordinal));
        Assert.Contains(Errors, line => line.Contains("未找到谁的对象", StringComparison.Ordinal));
        Errors.Clear();
    }

    private static string Key(string film) => $"Assets/BuildSource/EventsGraph/films/{film}.asset";

    private Task Start(string key, CancellationTokenSource cancel)
    {
        // The stage is loaded next to the open scenes and only when it isn't there, since a test
        // may start several films in one world.
        if (!World.Scenes.Open.Any(scene => scene.Name == StoryGraph.Stage))
            World.Scenes.Active = World.Scenes.Load(StoryGraph.Stage, add: true).Result!;
        return World.Assets.Get<StoryGraph>(key)!.Run(StoryGraph.StoryNodeStartType.OnLoad, cancel);
    }

    /// <summary>Reads and answers like a player in a hurry, until the film has ended.</summary>
    /// <param name="answers">What isn't to be had yet is found behind the last answer, on the next bill.</param>
    private void Read(Task film, Action? each = null, Queue<string>? answers = null) => Until(() =>
    {
        // This comes before the look at the task, so the caller's action also runs in the round
        // that finds the film finished.
        each?.Invoke();
        if (film.IsCompleted)
            return true;
        // No window, or one whose panel is hidden, means that there is nothing to click; the film
        // just gets another frame.
        if (UIManager.Instance.GetWindow<UI.DialogPanelUI>() is not { } talk || !talk.dialogPanel.ActiveInHierarchy)
            return false;
        // Active select buttons mean a question. Without them the line is an ordinary one, and a
        // click on the cover moves it on.
        if (talk.selectButtons.Where(static button => button.IsActive).ToList() is { Count: > 0 } offered)
        {
            // A film that asks questions needs answers with at least one entry left, because Peek
            // reads the next one here without removing it.
            var wanted = offered.Find(button => button.Label!.Text == answers!.Peek());
            // An answer leaves the queue only when its button was there. If 《断尺夜》 isn't on this
            // bill, the last button is clicked instead and the same answer is tried on the next
            // bill.
            if (wanted is not null)
                answers!.Dequeue();
            (wanted ?? offered[^1]).Click();
        }
        else
            talk.coverButton.Click();
        // False asks Until for another frame; the film counts as read only when its task has
        // ended.
        return false;
    }, mostSeconds: 300);

    private void CheckScreen()
    {
        // Gives windows time to close and the brain time to reach the lobby camera.
        Wait(0.1f);
        Assert.Empty(UIManager.Instance.GetAllWindowList());
        Assert.Equal(lobby, brain.ActiveCamera);
        Assert.Equal(lobby.Transform.Position, brain.Transform.Position);
        // Films may change how cameras blend, so the default has to be back too, or the next
        // change of camera would look different.
        Assert.Equal(new(BlendStyle.EaseInOut, 1), brain.DefaultBlend);
    }

    private sealed record StoryNodeHold(float Delay, float Seconds)
    {
        /// <summary>
        /// Makes a new node at each call, so two cases never share one.
        /// </summary>
        public StoryHoldNodeInner Work => new() { m_WaitTime = Seconds };
    }
}

/// <summary>
/// Drives the dialog window alone, without a story graph around it. The window is opened once for
/// each test, and the task that a Show method returns tells whether the player is done, while the
/// fields of the window tell what he sees.
/// </summary>
public sealed class FilmTalkTests : ScreenTest
{
    private const string Ten = "灯油不多了您看走哪儿";

    private readonly UI.DialogPanelUI talk;

    public FilmTalkTests() => talk = Open<UI.DialogPanelUI>();

    [Fact]
    public void The_first_click_completes_a_line_and_the_next_one_goes_on()
    {
        var read = talk.Show(Who("ji_hanyan"), Ten);
        // The first number is the entrance of the speaker and the second the time for letters, at
        // ten a second: about five of the ten are there.
        Wait(0.3f + 0.55f);
        Assert.InRange(talk.dialogText.Shown, 4, 6);
        Tap(talk.coverButton);
        Assert.Equal((int.MaxValue, true), (talk.dialogText.Shown, talk.Next.Active));
        // Completing the text isn't the same as having read it, so the task must still be open
        // until the second tap.
        Assert.False(read.IsCompleted);
        Tap(talk.coverButton);
        Assert.True(read.IsCompletedSuccessfully && talk.dialogPanel.Active);
    }

    [Fact]
    public void A_double_click_leaves_a_line_to_be_read()
    {
        var read = talk.Show(Who("ji_hanyan"), Ten);
        Wait(0.5f);
        World.Tap(talk.coverButton);
        World.Tap(talk.coverButton);
        Assert.Equal((int.MaxValue, false), (talk.dialogText.Shown, read.IsCompleted));
    }

    [Fact]
    public void A_new_speaker_takes_the_old_ones_place_when_that_one_is_out_of_sight()
    {
        Read(talk.Show(Who("ji_hanyan"), Ten));
        Assert.Equal("纪寒砚", talk.roleName.Text);
        var next = talk.Show(Who("mo_zhezhi"), Ten);
        Wait(0.1f);
        Assert.Equal("纪寒砚", talk.roleName.Text);
        // 0.22 seconds after the call the old picture has left, and name and picture change
        // together. Neither may change while it can still be seen.
        Wait(0.12f);
        Assert.Equal(("莫折枝", "mo_zhezhi"), (talk.roleName.Text, talk.characterImage.Sprite!.Name));
        Read(next);
        // Who goes on speaking is there already.
        _ = talk.Show(Who("mo_zhezhi"), Ten);
        // The same speaker has no entrance, so 0.25 seconds are enough for two letters. With the
        // entrance of 0.3 there would be none.
        Wait(0.25f);
        Assert.Equal(2, talk.dialogText.Shown);
    }

    [Theory]
    [InlineData("默认", true, true)]
    [InlineData("生气", true, false)]
    [InlineData("nobody knows it", false, false)]
    public void Only_the_usual_face_moves(string head, bool isSeen, bool moves)
    {
        _ = talk.Show(Who("ji_hanyan"), Ten, head);
        Wait(0.5f);
        // An unknown head hides the picture. A known one other than the usual is shown as a still
        // picture, without moving mouth or eyes.
        Assert.Equal((isSeen, moves, moves), (talk.characterImage.Owner.Active, talk.talkAnimation.Owner.Active, talk.faceAnimation.Owner.Active));
        // The line ends at about 1.3 seconds and the mouth rests a second later at the earliest.
        // The checks stand on both sides of that, at 2.2 and at 3.
        Wait(0.8f + 0.9f);
        Assert.Equal(moves, talk.talkAnimation.Owner.Active);
        // One second after the last letter the mouth comes to rest, at the end of its round.
        Wait(0.8f);
        Assert.False(talk.talkAnimation.Owner.Active);
    }

    [Fact]
    public void A_choice_can_be_made_at_once_and_nothing_of_it_comes_back_later()
    {
        var answer = talk.ShowSelect(Who("ji_hanyan"), "走哪儿？", ["左边", "右边", "先添灯油"]);
        // So early the window is still making its entrance, but the buttons already have to take
        // an answer.
        Wait(0.05f);
        talk.coverButton.Click();
        Assert.False(answer.IsCompleted);
        talk.selectButtons[2].Click();
        Assert.Equal(2, World.Complete(answer));
        // A choice closes the panel by itself, unlike a line that was read, after which it stays
        // for the next one.
        Assert.False(talk.dialogPanel.Active);
        var next = talk.Show(Who("ji_hanyan"), Ten);
        Wait(1.6f);
        Assert.Equal(Ten, talk.dialogText.Text);
        Read(next);
    }

    [Fact]
    public void Pictures_to_choose_from_stand_where_the_author_wants_them()
    {
        var answer = talk.ShowImageButton(Who("ji_hanyan"), "哪一颗？", [new() { X = 100, Y = -50, Content = "黑子", IsShowContent = true }, new() { X = -300, Y = 0 }]);
        // The pictures aren't there from the start; they come up while the question is on the
        // screen.
        Assert.False(talk.imageButtons[0].Owner.Active);
        Wait(0.5f);
        Assert.Equal(new Vector3(100, -50, 0), talk.imageButtons[0].Transform.Position);
        Assert.Equal((true, false), (talk.imageButtons[0].Label!.Owner.Active, talk.imageButtons[1].Label!.Owner.Active));
        Tap(talk.imageButtons[1]);
        Assert.Equal(1, World.Complete(answer));
    }

    [Fact]
    public void A_click_before_the_line_begins_is_no_answer_to_it_but_a_command_ends_it_at_any_time()
    {
        var read = talk.Show(Who("ji_hanyan"), Ten);
        // The click falls into the entrance and must not be remembered, or the line would be over
        // before it could be read.
        talk.coverButton.Click();
        Wait(0.4f);
        Assert.False(read.IsCompleted);
        talk.ForceFinishDialog();
        Assert.True(read.IsCompleted);
        read = talk.Show(Who("mo_zhezhi"), Ten);
        // Unlike a click, the command also counts during the entrance.
        talk.ForceFinishDialog();
        Wait(0.5f);
        Assert.True(read.IsCompleted);
    }

    [Fact]
    public void Whoever_waits_goes_on_when_the_window_is_closed()
    {
        var answer = talk.ShowSelect(Who("ji_hanyan"), Ten, ["左边"]);
        Wait(0.1f);
        // Closing must end the task as well, or the film that waits for the answer would stand
        // still for good.
        talk.Close();
        Wait(0.1f);
        Assert.Equal(-1, World.Complete(answer));
    }

    private RoleDialogConfigAsset Who(string name) => World.Assets.Get<RoleDialogConfigAsset>($"Assets/BuildSource/Story/cast/{name}_talk.asset")!;

    private void Read(Task line)
    {
        Wait(0.4f);
        Tap(talk.coverButton);
        Tap(talk.coverButton);
        Assert.True(line.IsCompleted);
    }
}

/// <summary>
/// Checks that a timeline stops at the end of a talk clip until the player has read the line, and
/// how clips drive animators. The constructor sets up the panel, one animator and the names by
/// which scripts find it. Each test gives the director a timeline, lets more time pass than the
/// clip lasts and reads from the director's position whether it was held up.
/// </summary>
public sealed class StoryTimelineTests : ScreenTest
{
    private readonly DialogPanelUI panel;
    private readonly Animator hero;
    private readonly Director director;

    public StoryTimelineTests()
    {
        panel = World.Assets.Get<DialogPanelUI>("Assets/BuildSource/Prefabs/Map/DialogPanel.prefab")!.Instantiate();
        hero = new SceneObject("hero").Add<Animator>();
        // Both parameters begin as false, so a true one later must have been set by a clip.
        hero.Controller = new() { Parameters = [new() { Name = "Wave", Kind = ParameterKind.Bool }, new() { Name = "Run", Kind = ParameterKind.Bool }], States = [new() { Name = "idle", Clip = new AnimationClip() }] };
        // Scripts reach the animator through this binding: "$Hero" is looked up as a key here,
        // while m_BindAnimatorPath uses the name of the object.
        new SceneObject("names").Add<SceneObjectBindingV2>().Groups = [new() { Group = "AVG", Bindings = [new() { Key = "Hero", Obj = hero.Owner }] }];
        director = new SceneObject("director").Add<Director>();
    }

    [Fact]
    public void The_timeline_waits_at_the_end_of_a_line_until_it_is_read()
    {
        // Each line of m_AnimatorTrigger holds a parameter and a number. 1 sets Wave to true,
        // while 2 leaves Run false.
        Play(new() { Duration = 1, TalkContent = "碑上没有字。", m_BindAnimatorPath = "hero", m_AnimatorTrigger = "Wave:1\nRun:2" });
        Wait(5);
        // Five seconds have passed, yet the position is held at the end of the clip while the
        // director still counts as playing.
        Assert.Equal((1.0, true, true, false), (director.Position, director.IsPlaying, hero.GetBool("Wave"), hero.GetBool("Run")));
        panel.OnClicked();
        // After the click time runs on from 1, so 1.5 seconds lead to 2.5 and the time spent
        // waiting isn't made up for.
        Wait(1.5f);
        Assert.Equal(2.5, director.Position, 0.1);
    }

    [Fact]
    public void A_line_that_was_read_in_time_or_goes_by_itself_holds_nothing_up()
    {
        Play(new() { Duration = 1, TalkContent = "走。" });
        Wait(0.5f);
        // The line is read in the middle of its clip, so there is nothing to wait for at the end
        // and the position equals the time that has passed.
        panel.OnClicked();
        Wait(1);
        Assert.Equal(1.5, director.Position, 0.1);
        Play(new() { Duration = 1, TalkContent = "走。", m_IsAutoTalk = true });
        // An automatic line stays until its clip ends at 1 second: it is there at 0.9 and gone at
        // 1.5, without a click.
        Wait(0.9f);
        Assert.True(panel.dialogPanel.Active);
        Wait(0.6f);
        Assert.Equal((1.5, false), (Math.Round(director.Position, 1), panel.dialogPanel.Active));
        // A script of several lines has to get through all of them by itself when it is automatic.
        Play(new() { Duration = 1, m_ControlType = K7StroyControlAssetType.Multi, m_DialogSets = "dialog=一\ndialog=二", m_IsAutoTalk = true });
        Wait(1.5f);
        Assert.False(panel.dialogPanel.Active);
    }

    [Theory]
    [InlineData("二")]
    [InlineData("")]
    public void What_begins_where_a_line_ends_waits_until_it_is_read(string next)
    {
        // As doubles, 1.1 + 2.2 is slightly more than 3.3, so the second line begins a hair before
        // the first one ends. It also stands in an earlier track. Neither may let it replace the
        // unread line.
        director.Timeline = new()
        {
            Tracks =
            [
                new StoryControlTrack { Clips = [new() { Start = 3.3, Duration = 1, TalkContent = next }] },
                new StoryControlTrack { Clips = [new() { Start = 1.1, Duration = 2.2, TalkContent = "一" }] },
                new SignalTrack { Clips = [new() { Start = 10 }] },
            ],
        };
        director.Play();
        Wait(5);
        Assert.Equal((3.3, "一"), (director.Position, panel.dialogText.Text));
        panel.OnClicked();
        Wait(0.5f);
        // 0.5 seconds after the click the position is 3.8. The next line is on the screen by then,
        // but an empty one opens no panel.
        Assert.Equal((3.8, next != ""), (Math.Round(director.Position, 1), panel.dialogPanel.Active));
    }

    [Fact]
    public void A_script_is_read_line_by_line()
    {
        // Each line of the script is one step, and blank lines are skipped. Within a step the
        // commas separate commands whose order is free, and a parameter without a number is set to
        // true, as Wave is here.
        Play(new() { Duration = 1, m_ControlType = K7StroyControlAssetType.Multi, m_DialogSets = "dialog=来了？,anim=$Hero@Wave\r\n\r\nanim=$Hero@Run:1,dialog=走吧。" });
        Wait(0.1f);
        // Run belongs to the second step and must stay false until the first has been read.
        Assert.Equal(("来了？", true, false), (panel.dialogText.Text, hero.GetBool("Wave"), hero.GetBool("Run")));
        panel.OnClicked();
        // The click performs the whole next step within the call, so no frame has to pass before
        // the check.
        Assert.Equal(("走吧。", true), (panel.dialogText.Text, hero.GetBool("Run")));
        Wait(2);
        // The second line hasn't been read, so the timeline is held at the end of the clip.
        Assert.Equal(1, director.Position);
    }

    private void Play(K7StoryControlAsset clip)
    {
        // The signal at 10 makes the timeline longer than the clip. Without it the timeline would
        // end with the line, and going on couldn't be told from stopping.
        director.Timeline = new() { Tracks = [new StoryControlTrack { Clips = [clip] }, new SignalTrack { Clips = [new() { Start = 10 }] }] };
        director.Play();
    }
}

/// <summary>The cast of films, and the cameras that look at it.</summary>
public sealed class CastTests : IDisposable
{
    private readonly Stage stage = new();
    /// <summary>
    /// The tag makes this the main camera. Its brain moves it to wherever the active virtual camera
    /// stands, so the tests read the framing from the brain's transform.
    /// </summary>
    private readonly CameraBrain brain = new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>().Owner.Add<CameraBrain>();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_new_cast_takes_the_place_of_the_one_before()
    {
        var manager = ZiruZudiduManager.Instance;
        // Loading a configuration clears the old cast even if a role is in both, so references to
        // the earlier objects must not be kept.
        manager.LoadStoryConfig(new() { ShowRoles = [stage.Cast, stage.World.Assets.Get<RoleConfigAsset>("Assets/BuildSource/Story/cast/chuan.asset")!] });
        stage.Wait(0.1f);
        Assert.True(stage.Person.IsGone());
        var (person, boat) = (manager.GetRoleObject("莫折枝"), manager.GetRoleObject("船"));
        Assert.Equal((-100f, "莫折枝", "船"), (person.Transform.Position.y, person.Name, boat.Name));
        // A role that isn't in the loaded configuration raises an error that names it; the manager
        // doesn't return null.
        Assert.Equal("未找到石磐的对象，请检查是否有载入故事配置！", Assert.Throws<KeyNotFoundException>(() => manager.GetRoleObject("石磐")).Message);
    }

    [Theory]
    [InlineData(StoryNodeCameraChangeInner.CameraType.CloseShot, 0, 0, 2)]
    [InlineData(StoryNodeCameraChangeInner.CameraType.LongShot, 90, 10, 0)]
    public void A_camera_frames_one_of_the_cast(StoryNodeCameraChangeInner.CameraType shot, float angle, float x, float z)
    {
        // The task isn't waited for: 0.1 seconds later the camera has to be in place, which leaves
        // no time for a slow blend.
        _ = new StoryNodeCameraChangeInner { TargetRole = Stage.Role, TargetCameraType = shot, Angle = angle, changeEffect = true }.DoExecute(new());
        stage.Wait(0.1f);
        Assert.True((brain.Transform.Position - new Vector3(x, 1.6f, z)).Length < 0.01f, $"{brain.Transform.Position}");
        Assert.True(Vector3.Dot(brain.Transform.Forward, (new Vector3(0, 1.6f, 0) - brain.Transform.Position).Normalized) > 0.999f);
    }

    [Fact]
    public void The_player_can_lead_one_of_them()
    {
        var manager = ZiruZudiduManager.Instance;
        stage.Place.Transform.Position = new(0, 0, 50);
        // His controller is off beforehand, as it may be after a film, and he still has to walk
        // once he is the player.
        stage.Person.Get<CharacterController>()!.Enabled = false;
        manager.SetPlayer("莫折枝");
        Assert.Equal("Player", stage.Person.Tag);
        stage.World.Input.Post(new(InputKind.KeyDown) { Key = Key.W });
        stage.Wait(1);
        Assert.True((stage.Person.Transform.Position with { y = 0 }).Length > 2, $"{stage.Person.Transform.Position}");
        manager.UnSetPlayer("莫折枝");
        // W is still held down, so any step after UnSetPlayer would change this place.
        var place = stage.Person.Transform.Position;
        stage.Wait(0.5f);
        Assert.Equal(("Untagged", place), (stage.Person.Tag, stage.Person.Transform.Position));
        Assert.Throws<KeyNotFoundException>(() => manager.SetPlayer("石磐"));
    }
}
