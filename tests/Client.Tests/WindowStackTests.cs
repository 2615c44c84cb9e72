/*
 * Tests how windows are stacked, covered, moved and closed, with small window classes that
 * misbehave at one chosen moment of their life. The constructor hands these classes to
 * TestWindows.Add, which builds a bare template for each, and the tests then open them through the
 * shared UIManager. What a test sees is the result of ShowWindow, the sorting order, IsActive and
 * the list of open windows. Some tests step the world before they look at what is left of a
 * window.
 */
namespace Client.Tests;

public sealed class WindowStackTests : IDisposable
{
    private readonly GameWorld game = new();
    private readonly UIManager windows;

    public WindowStackTests()
    {
        // Row is a widget and no window, but Asking creates it by its type, so it gets a template
        // here like the others.
        TestWindows.Add(game.World, typeof(Small), typeof(Page), typeof(Note), typeof(Toast), typeof(Fixed), typeof(Broken), typeof(Hasty),
            typeof(Reader), typeof(Opener), typeof(Returning), typeof(Clearing), typeof(Destroyed), typeof(Blind), typeof(Row), typeof(Asking), typeof(Jealous), typeof(Deaf), typeof(Waiting));
        windows = UIManager.Instance;
    }

    public void Dispose() => game.Dispose();

    /// <summary>Plays for a long while, and compares with lists that follow the rules.</summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3)]
    public void Whatever_is_opened_and_closed_lies_in_order(int seed)
    {
        var random = new Random(seed);
        // The model: one list for each stack, lowest window first, indexed by the number of the
        // WindowStackIndex.
        List<UIWindow>[] stacks = [[], [], []];
        for (var i = 0; i < 400; i++)
        {
            switch (random.Next(10))
            {
                case 0:
                    // Next(2) gives only 0 or 1, so the current stack is one of the first two. The
                    // third list fills only with Toasts.
                    windows.SetWindowStackIndex((WindowStackIndex)random.Next(2));
                    break;
                // With nothing open the guard fails and the draw falls through to default, so a
                // window is opened instead.
                case 1 or 2 or 3 when stacks.SelectMany(stack => stack).ToArray() is { Length: > 0 } open:
                    var closed = random.GetItems(open, 1)[0];
                    closed.Close();
                    // Find is used for its side effect: Remove returns true in the list that held
                    // the window, and that ends the search.
                    Array.Find(stacks, stack => stack.Remove(closed));
                    break;
                case 4 when i % 20 == 0:
                    windows.CloseAllWindows();
                    Array.ForEach(stacks, stack => stack.Clear());
                    break;
                default:
                    var shown = Open(random.Next(5));
                    // Showing a class that is already open may return the same window, which then
                    // moves to the top of the current stack. It must leave its old list first, or
                    // the model would hold it twice. A new window is in no list, and nothing is
                    // removed.
                    Array.Find(stacks, stack => stack.Remove(shown));
                    stacks[(int)(shown is Toast ? WindowStackIndex.StackTop : windows.CurrentStack)].Add(shown);
                    break;
            }
            game.World.Step();
            // Compared as sets, since the order across stacks is no part of this rule. The order
            // within a stack is checked below.
            Assert.Equal(stacks.SelectMany(stack => stack).ToHashSet(), windows.GetAllWindowList().ToHashSet());
            foreach (var (stack, bottom) in stacks.Zip([1000, 2000, 3000]))
            {
                // A window lies 50 above the one before it, but a Fixed one stays at bottom + 50
                // wherever it stands. It still uses up a place: Small, Note, Fixed, Small in the
                // first stack give 1000, 1050, 1050, 1150.
                Assert.Equal(stack.Select((window, at) => bottom + (window is Fixed ? 50 : at * 50)), stack.Select(window => window.SortingOrder));
                // The last Page hides what lies below it in its own stack only. For Small, Page,
                // Note the cover is 1, so Small alone is inactive. Without a Page it is -1, and
                // all are active.
                var cover = stack.FindLastIndex(window => window is Page);
                Assert.Equal(stack.Select((_, at) => at >= cover), stack.Select(window => window.IsActive));
            }
        }

        UIWindow Open(int kind) => kind switch
        {
            0 => windows.ShowWindow<Small>()!,
            1 => windows.ShowWindow<Page>()!,
            2 => windows.ShowWindow<Note>()!,
            3 => windows.ShowWindow<Toast>()!,
            _ => windows.ShowWindow<Fixed>()!,
        };
    }

    /// <summary>
    /// Four ways to fail in OnSpawn: an exception, Close, CloseWindow and CloseAllWindows.
    /// ShowWindow must answer null to each, and neither a scene object nor a list entry may remain.
    /// </summary>
    [Fact]
    public void A_window_that_fails_or_closes_itself_while_it_is_made_leaves_nothing_behind()
    {
        Assert.Null(windows.ShowWindow<Broken>());
        Assert.Null(windows.ShowWindow<Hasty>());
        Assert.Null(windows.ShowWindow<Destroyed>());
        Assert.Null(windows.ShowWindow<Clearing>());
        game.World.Step();
        Assert.Empty(windows.Root.Children);
        Assert.Empty(windows.GetAllWindowList());
        // Were the listener of Broken still registered, it would fail the test here.
        GameEventManager.Instance.Send(Broken.Called);
    }

    [Fact]
    public void Who_waits_for_a_window_goes_on_when_it_is_gone_however_that_happened()
    {
        var closed = windows.ShowWindow<Small>()!.Closed;
        windows.CloseAllWindows();
        Assert.True(closed.IsCompleted);

        var small = windows.ShowWindow<Small>()!;
        // Destroys the scene object behind the manager's back, without Close. After a step the
        // manager must have noticed: Closed is completed and GetWindow finds nothing.
        small.Owner.Destroy();
        game.World.Step();
        Assert.True(small.Closed.IsCompleted);
        Assert.Null(windows.GetWindow<Small>());
    }

    [Fact]
    public void What_a_window_does_as_it_appears_leaves_the_others_in_order()
    {
        var page = windows.ShowWindow<Page>()!;
        var small = windows.ShowWindow<Small>()!;
        // Reader is full screen and closes itself in OnVisible, so it must not leave the two
        // windows below hidden.
        Assert.Null(windows.ShowWindow<Reader>());
        Assert.True(page.IsActive && small.IsActive, "A page that closed itself still covers them");

        // Blind throws in OnVisible, which must reach neither the caller nor the other windows.
        windows.ShowWindow<Blind>();
        Assert.True(page.IsActive && small.IsActive);

        // Opener asks for Page as it first appears. Page is open already and allows one instance,
        // so it moves from the bottom to the top and covers both Small and Opener.
        var opener = windows.ShowWindow<Opener>()!;
        Assert.Equal([true, false, false], [page.IsActive, small.IsActive, opener.IsActive]);
    }

    /// <summary>Otherwise the sign for a running call lay below the very window that made it.</summary>
    [Fact]
    public void What_a_window_opens_while_it_is_made_lies_over_it()
    {
        // Small is open before Waiting asks for it in OnSpawn. It still has to end above Waiting,
        // so Waiting gets 1000 and Small 1050.
        var small = windows.ShowWindow<Small>()!;
        var waiting = windows.ShowWindow<Waiting>()!;
        Assert.Equal([1000, 1050], [waiting.SortingOrder, small.SortingOrder]);
        // Whoever opens it again wants to see it.
        windows.ShowWindow<Waiting>();
        Assert.Equal([1000, 1050], [small.SortingOrder, waiting.SortingOrder]);
    }

    /// <summary>
    /// Returning and Asking both open a window in OnDespawn. CloseAllWindows has to end with an
    /// empty list all the same, whereas a single Close lets the new window live.
    /// </summary>
    [Fact]
    public void Closing_all_windows_ends_whatever_they_do_as_they_close()
    {
        windows.ShowWindow<Returning>();
        windows.ShowWindow<Asking>();
        windows.CloseAllWindows();
        Assert.Empty(windows.GetAllWindowList());

        // One that is closed alone may open its like, and that is another one.
        var first = windows.ShowWindow<Returning>()!;
        first.Close();
        Assert.NotSame(first, windows.GetWindow<Returning>());
        Assert.True(windows.GetWindow<Returning>()!.IsCreated);
    }

    /// <summary>
    /// Showing a hidden window again while another stack is current brings back the same instance,
    /// moved to the bottom of that stack at 2000. The Note hidden along with it stays hidden.
    /// </summary>
    [Fact]
    public void A_window_from_before_a_battle_returns_without_those_around_it()
    {
        var small = windows.ShowWindow<Small>()!;
        var page = windows.ShowWindow<Note>()!;
        windows.HideAllWindows();
        windows.SetWindowStackIndex(WindowStackIndex.StackBattle);
        Assert.Same(small, windows.ShowWindow<Small>());
        Assert.True(small.IsActive);
        Assert.False(page.IsActive);
        Assert.Equal(2000, small.SortingOrder);
    }

    /// <summary>
    /// Moving Page to the battle stack uncovers Jealous, whose OnVisible closes Page in the middle
    /// of the move. ShowWindow must then return null, and the battle stack must stay empty while
    /// Jealous remains in the first.
    /// </summary>
    [Fact]
    public void A_window_that_is_closed_on_its_way_to_another_stack_is_gone()
    {
        windows.ShowWindow<Jealous>();
        windows.ShowWindow<Page>();
        windows.SetWindowStackIndex(WindowStackIndex.StackBattle);
        Assert.Null(windows.ShowWindow<Page>());
        Assert.Single(windows.GetAllWindowList());
        Assert.Empty(windows.GetUIWindowStack(UIWindowType.WindowNormal).WindowsList);
        windows.CloseAllWindows();
    }

    /// <summary>
    /// Hear has already taken the event with an int, and Deaf wants a string from it. That mismatch
    /// makes RegisterEvent fail, so the window must not come into being.
    /// </summary>
    [Fact]
    public void Who_listens_for_what_an_event_does_not_have_is_no_window()
    {
        static void Hear(int number) { }
        GameEventManager.Instance.AddEventListener<int>(Deaf.Called, Hear);
        Assert.Null(windows.ShowWindow<Deaf>());
        game.World.Step();
        Assert.Empty(windows.Root.Children);
        GameEventManager.Instance.RemoveEventListener<int>(Deaf.Called, Hear);
    }

    /// <summary>
    /// RegisterChild hands the row from one window to the other. From then on the old owner no
    /// longer destroys it with its children, and the new one does so when it closes.
    /// </summary>
    [Fact]
    public void A_widget_closes_with_the_window_that_took_it()
    {
        var (from, to) = (windows.ShowWindow<Asking>()!, windows.ShowWindow<Small>()!);
        var row = from.Row;
        to.RegisterChild(row);
        Assert.Same(to, row.OwnerWindow);
        from.DestroyAllChild();
        Assert.True(row.IsCreated);
        to.Close();
        Assert.True(row.IsDestroyed);
    }

    private sealed class Small : UIWindow;

    /// <summary>Finds nothing to show.</summary>
    private sealed class Reader : UIWindow
    {
        public override bool IsFullScreen => true;
        protected override void OnVisible() => Close();
    }

    private sealed class Opener : UIWindow
    {
        protected override void OnFirstVisible() => UIMgr!.ShowWindow<Page>();
    }

    private sealed class Jealous : UIWindow
    {
        protected override void OnVisible() => UIMgr!.CloseWindow<Page>();
    }

    private sealed class Deaf : UIWindow
    {
        public static readonly int Called = StringId.StringToHash("TestDeaf");

        protected override void RegisterEvent() => AddUIEvent<string>(Called, static _ => { });
    }

    private sealed class Blind : UIWindow
    {
        protected override void OnVisible() => throw new InvalidOperationException("as expected");
    }

    private sealed class Returning : UIWindow
    {
        /// <summary>
        /// Shared by all instances, so that windows which reopen themselves come to an end: the
        /// first eight to close open another, the ninth doesn't. The test that closes one alone
        /// needs the count to be at most seven by then.
        /// </summary>
        private static int times;

        protected override void OnDespawn()
        {
            if (++times < 9)
                UIMgr!.ShowWindow<Returning>();
        }
    }

    private sealed class Asking : UIWindow
    {
        public Row Row { get; private set; } = null!;

        public override UIWindowType GetWindowType => UIWindowType.WindowTop;
        protected override void OnSpawn() => Row = CreateWidgetByType<Row>()!;
        protected override void OnDespawn() => UIMgr!.ShowWindow<Small>();
    }

    private sealed class Waiting : UIWindow
    {
        protected override void OnSpawn() => UIMgr!.ShowWindow<Small>();
    }

    private sealed class Row : UIWindowWidget;

    private sealed class Clearing : UIWindow
    {
        protected override void OnSpawn() => UIMgr!.CloseAllWindows();
    }

    private sealed class Destroyed : UIWindow
    {
        protected override void OnSpawn() => UIMgr!.CloseWindow(this);
    }

    private sealed class Page : UIWindow
    {
        public override bool IsFullScreen => true;
    }

    private sealed class Note : UIWindow
    {
        public override bool AllowMultiInstance => true;
    }

    private sealed class Toast : UIWindow
    {
        public override UIWindowType GetWindowType => UIWindowType.WindowTop;
    }

    private sealed class Fixed : UIWindow
    {
        public override bool IsFixedSortingOrder => true;
    }

    private sealed class Broken : UIWindow
    {
        public static readonly int Called = StringId.StringToHash("TestBroken");

        protected override void RegisterEvent() => AddUIEvent(Called, () => Assert.Fail("It is gone"));
        protected override void OnSpawn() => throw new InvalidOperationException("as expected");
    }

    private sealed class Hasty : UIWindow
    {
        protected override void OnSpawn() => Close();
    }
}

/// <summary>Windows without a look, for tests of what all windows do.</summary>
internal static class TestWindows
{
    /// <summary>Gives windows or widgets templates with nothing on them but their class, a canvas, and an empty list.</summary>
    public static void Add(World world, params Type[] classes)
    {
        var bundle = new Bundle("test windows");
        foreach (var type in classes)
        {
            // The template bears the class name, and the bundle key comes from the same name
            // through TemplateOf, so two classes of one name would collide.
            var template = SceneObject.Detached(type.Name, rectangle: true);
            template.Add<Canvas>();
            template.Add(type);
            SceneObject.Detached("List", rectangle: true).Transform.SetParent(template.Transform);
            bundle.Add(UIManager.TemplateOf(type.Name), template);
        }
        world.Assets.Add(bundle);
    }
}
