/*
 * Checks when components get their callbacks, as objects are made, shown, hidden, destroyed or
 * moved between scenes. Diary writes down each callback it gets, and its Read returns the lines
 * and forgets them, so every check covers what happened since the last one. Some callbacks come at
 * once and others wait for the next step, and the place of each Read before or after world.Step
 * tells which.
 */
namespace Engine.Tests;

public sealed class LifecycleTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    private sealed class Diary : Component
    {
        public readonly List<string> Lines = [];
        protected internal override void OnWake() => Lines.Add("wake");
        protected internal override void OnEnabled() => Lines.Add("enabled");
        protected internal override void OnDisabled() => Lines.Add("disabled");
        protected internal override void OnStart() => Lines.Add("start");
        protected internal override void OnUpdate() => Lines.Add("update");
        protected internal override void OnLateUpdate() => Lines.Add("late");
        protected internal override void OnDestroyed() => Lines.Add("destroyed");
        public string Read()
        {
            var text = string.Join(' ', Lines);
            Lines.Clear();
            return text;
        }
    }

    private sealed class Faulty : Component
    {
        /// <summary>
        /// Fails in each update, to show what that does to its neighbours.
        /// </summary>
        protected internal override void OnUpdate() => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void Callbacks_come_in_order_and_only_while_active()
    {
        var diary = new SceneObject("it").Add<Diary>();
        // Waking happens inside Add, but the start waits for the first step, just before the first
        // update.
        Assert.Equal("wake enabled", diary.Read());
        world.Step();
        Assert.Equal("start update late", diary.Read());

        diary.Owner.Active = false;
        world.Step();
        Assert.Equal("disabled", diary.Read());
        diary.Owner.Active = true;
        diary.Enabled = false;
        diary.Enabled = true;
        world.Step();
        // Every change is told, even those that cancel out before the next step. There is no
        // second start: a component has only one.
        Assert.Equal("enabled disabled enabled update late", diary.Read());

        diary.Owner.Destroy();
        // A destroyed object counts as gone at once, while its last callbacks wait for the next
        // step.
        Assert.True(diary.IsGone());
        Assert.Equal("", diary.Read());
        world.Step();
        Assert.Equal("disabled destroyed", diary.Read());
    }

    [Fact]
    public void An_inactive_object_wakes_when_it_is_first_shown()
    {
        var parent = new SceneObject("parent") { Active = false };
        var diary = new SceneObject("child", parent.Transform).Add<Diary>();
        world.Step();
        Assert.Equal("", diary.Read());
        // The search leaves out what is inactive unless it is asked for.
        Assert.Null(parent.GetBelow<Diary>());
        Assert.Same(diary, parent.GetBelow<Diary>(includeInactive: true));

        parent.Active = true;
        Assert.Equal("wake enabled", diary.Read());
    }

    [Fact]
    public void A_detached_tree_sleeps_until_it_enters_a_scene()
    {
        var template = SceneObject.Detached("template");
        var diary = template.Add<Diary>();
        world.Step();
        Assert.Equal("", diary.Read());
        // Entering a scene wakes the tree at once, without a step.
        template.Enter(world.Scenes.Active);
        Assert.Equal("wake enabled", diary.Read());
    }

    [Fact]
    public void A_component_that_throws_harms_nobody_else()
    {
        var lines = new List<string>();
        // The console is shared by the whole process, and other threads may write to it meanwhile.
        // That is why the list is locked, the listener taken off again and the line only looked
        // for among others.
        void Listen(LineKind kind, string text, string? stack) { lock (lines) lines.Add(text); }
        EngineConsole.Written += Listen;
        new SceneObject("bad").Add<Faulty>();
        var diary = new SceneObject("good").Add<Diary>();
        world.Step();
        EngineConsole.Written -= Listen;
        Assert.Equal("wake enabled start update late", diary.Read());
        Assert.Contains("InvalidOperationException: broken", lines);
    }

    [Fact]
    public void Closing_a_scene_spares_what_is_kept()
    {
        var kept = new SceneObject("kept").Add<Diary>();
        world.Scenes.Keep(kept.Owner);
        var other = new SceneObject("other").Add<Diary>();
        world.Scenes.Close(world.Scenes.Active);
        Assert.False(kept.IsGone());
        Assert.True(other.IsGone());
        // No step comes between, so closing a scene ends its objects at once, unlike Destroy. The
        // diary still holds the lines from its beginning, hence EndsWith.
        Assert.EndsWith("disabled destroyed", other.Read());
        Assert.Same(kept, world.Scenes.First<Diary>());
    }

    [Fact]
    public void Clearing_a_container_leaves_room_for_new_children_at_once()
    {
        var list = new SceneObject("list");
        var old = new SceneObject("old", list.Transform).Add<Diary>();
        list.DestroyChildren();
        // The children leave the list immediately although their last callbacks come with the next
        // step, so a new child is already the first.
        Assert.Empty(list.Transform.Children);
        var fresh = new SceneObject("new", list.Transform);
        Assert.Same(fresh, list.Transform.Children[0].Owner);
        world.Step();
        Assert.EndsWith("disabled destroyed", old.Read());
        // The step must remove only what was there when the list was cleared and not the child
        // added since.
        Assert.Single(list.Transform.Children);
    }
}
