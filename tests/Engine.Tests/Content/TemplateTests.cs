/*
 * Checks how prefab text becomes objects with filled members, and what a copy shares with its
 * template. The nested classes are the components and records that the texts name, with defaults
 * chosen so that an unwritten member can be told from a written one. Most tests write files, open
 * them in the world, fetch the template from world.Assets and often call Instantiate. Templates do
 * not wake but their copies do, and the Heard list of Everything records that.
 */
namespace Engine.Tests.Content;

public sealed class TemplateTests : IDisposable
{
    private readonly World world = new();
    private readonly ContentFolder content = new();

    public void Dispose()
    {
        world.Dispose();
        content.Dispose();
    }

    public enum Mood { Calm, Angry }

    /// <summary>
    /// The values are 0, 1 and 2, so "Left, Right" reads as 3. A further side would need its own
    /// power of two.
    /// </summary>
    [Flags]
    public enum Side { None, Left, Right }

    public sealed class Line
    {
        public string Text = "";
        /// <summary>
        /// Stays when an entry of Lines gives just the text.
        /// </summary>
        public float Delay = 0.5f;
        public Mark? Speaker;
    }

    public sealed class Mark : Component
    {
        /// <summary>
        /// As the main member it can be written straight behind the class name: "Mark: text" sets
        /// Text.
        /// </summary>
        [Authored(Main = true)] public string Text { get; set; } = "";
    }

    /// <summary>
    /// Abstract, so an entry in a list of acts has to say with "class" which kind it is.
    /// </summary>
    public abstract class Act
    {
        public int Times = 1;
    }

    public sealed class Jump : Act
    {
        public float Height;
    }

    /// <summary>
    /// Lets a member ask for whatever component implements it, here Goal.
    /// </summary>
    public interface ITarget;

    public sealed class Goal : Component, ITarget;

    public abstract class Base : Component
    {
        /// <summary>
        /// Private and declared in the base class. Reflection on Everything alone would not list
        /// it, so filling and copying have to look at Base as well.
        /// </summary>
        [Authored] private int inherited = 1;
        public int Inherited => inherited;
    }

    /// <summary>
    /// Has one member for each kind of value a template can write. Those absent from the text, such
    /// as Count, show that defaults survive, and m_Title, m_Tabs and Panel are found by the names
    /// of children.
    /// </summary>
    public sealed class Everything : Base
    {
        public Mark m_Title = null!;
        /// <summary>
        /// No child is called Missing, so this stays null without stopping the load.
        /// </summary>
        public Mark? m_Missing;
        /// <summary>
        /// Collects the children Tab1 to Tab3, in their order below the parent.
        /// </summary>
        public List<Mark> m_Tabs = [];
        public SceneObject Panel = null!;
        public Transform Anchor = null!;
        public ITarget Target = null!;
        public bool Flag;
        public int Count = 3;
        public long? Maybe;
        public double Exact;
        public string Words = "unset";
        public Mood Mood;
        public Side Sides;
        public Vector2 Two;
        public Vector3 Three;
        public Color Tint;
        public Rect Area;
        public Quaternion Turn;
        public Edges Border;
        public int[] Numbers = [];
        public List<Line> Lines = [];
        public Act[] Acts = [];
        public Sprite? Picture;
        public SceneObject? Spawned;
        public Mark? SpawnedMark;
        public Action? Done { get; set; }
        public Action<int>? Counted { get; set; }
        public readonly List<string> Heard = [];
        /// <summary>
        /// Private, and still to be found by the name that the template gives for Done.
        /// </summary>
        private void OnDone() => Heard.Add("done");
        public void OnCount(int count) => Heard.Add($"count {count}");
        /// <summary>
        /// Names the title to show that members are filled before OnWake runs.
        /// </summary>
        protected internal override void OnWake() => Heard.Add($"woke with {m_Title?.Text}");
    }

    /// <summary>
    /// References are paths from the object that carries the component, and "." is that object
    /// itself. "repeat: 3" turns Tab into Tab1, Tab2 and Tab3, after which /Tab2 changes the second
    /// one. 007 must remain text because Words is a string.
    /// </summary>
    private const string Whole = """
        size: [800, 600]
        TemplateTests.Everything:
          Anchor: Panel/Tabs
          Target: .
          inherited: 7
          Flag: yes
          Maybe: 12
          Exact: 0.1
          Words: 007
          Mood: Angry
          Sides: Left, Right
          Two: [1, -2.5]
          Three: 2
          Tint: "#FF000080"
          Area: [1, 2, 3, 4]
          Turn: [0, 90, 0]
          Border: 20
          Numbers: [3, 1, 2]
          Lines:
          - {Text: 你好, Speaker: Title}
          - {Delay: 1}
          Acts: [{class: Jump, Height: 2}, {class: TemplateTests.Jump, Times: 4}]
          Picture: ~/Icons/dot.png
          Spawned: ~/Prefabs/Bullet.prefab
          SpawnedMark: ~/Prefabs/Bullet.prefab
          Done: OnDone
          Counted: [OnCount, ".:OnCount"]
        Goal:
        /Title: {Mark: 青岚谷}
        /Panel:
          /Tabs:
            /Tab: {repeat: 3, Mark: 页}
            /Tab2: {Mark: 第二页, active: false}
        """;

    private static readonly byte[] dot = Convert.FromBase64String(
        "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==");

    /// <summary>
    /// Returns the component on the template itself, not on a copy. The files have to be written
    /// before the content is opened.
    /// </summary>
    private Everything Load()
    {
        content.Write("~/Prefabs/Window.prefab", Whole).Write("~/Icons/dot.png", dot).Write("~/Prefabs/Bullet.prefab", "Mark: 弹");
        content.Open(world);
        return world.Assets.Get<Everything>("Assets/BuildSource/Prefabs/Window.prefab")!;
    }

    [Fact]
    public void Every_kind_of_member_comes_back_as_it_was_written()
    {
        var it = Load();
        // Loading a template wakes nothing.
        Assert.Empty(it.Heard);
        Assert.Equal("青岚谷", it.m_Title.Text);
        Assert.Null(it.m_Missing);
        Assert.Equal(["页", "第二页", "页"], it.m_Tabs.Select(tab => tab.Text));
        Assert.Equal(["Tab1", "Tab2", "Tab3"], it.m_Tabs.Select(tab => tab.Name));
        Assert.Equal([true, false, true], it.m_Tabs.Select(tab => tab.Owner.Active));
        Assert.Equal("Panel", it.Panel.Name);
        Assert.Same(it.m_Tabs[0].Transform.Parent, it.Anchor);
        Assert.Same(it.Get<Goal>(), it.Target);
        Assert.Equal((7, true, 3, 12L, 0.1, "007"), (it.Inherited, it.Flag, it.Count, it.Maybe, it.Exact, it.Words));
        Assert.Equal((Mood.Angry, Side.Left | Side.Right), (it.Mood, it.Sides));
        // A single number fills all three axes of a vector.
        Assert.Equal((new Vector2(1, -2.5f), new Vector3(2, 2, 2), new Rect(1, 2, 3, 4)), (it.Two, it.Three, it.Area));
        Assert.Equal(Color.Parse("#FF000080"), it.Tint);
        Assert.Equal(90, it.Turn.Euler.y, 3);
        Assert.Equal(new Edges(20, 20, 20, 20), it.Border);
        Assert.Equal([3, 1, 2], it.Numbers);
        // Each entry keeps the class default for what it leaves out: the first its delay of 0.5,
        // the second its empty text.
        Assert.Equal([("你好", 0.5f), ("", 1)], it.Lines.Select(line => (line.Text, line.Delay)));
        Assert.Same(it.m_Title, it.Lines[0].Speaker);
        Assert.Equal([(1, 2f), (4, 0)], it.Acts.Cast<Jump>().Select(jump => (jump.Times, jump.Height)));
        Assert.Same(world.Assets.Get<Sprite>("Assets/BuildSource/Icons/dot.png"), it.Picture);
        Assert.Same(world.Assets.Get<SceneObject>("Assets/BuildSource/Prefabs/Bullet.prefab"), it.Spawned);
        Assert.Same(it.Spawned, it.SpawnedMark!.Owner);
        Assert.Equal(new Vector2(800, 600), it.Rect.SizeDelta);
        it.Done!();
        // Counted lists the same method twice, once by name and once through ".", so one call is
        // heard two times.
        it.Counted!(5);
        Assert.Equal(["done", "count 5", "count 5"], it.Heard);
    }

    [Fact]
    public void A_copy_refers_to_its_own_parts_and_shares_the_rest()
    {
        var template = Load();
        var copy = template.Instantiate();
        Assert.Equal("Window(Clone)", copy.Owner.Name);
        Assert.Equal(["woke with 青岚谷"], copy.Heard);
        Assert.Empty(template.Heard);
        Assert.Same(copy.Owner.Find("Title")!.Get<Mark>(), copy.m_Title);
        Assert.Same(copy.m_Title, copy.Lines[0].Speaker);
        // From a tab up through Tabs and Panel are three steps to the root of the copy.
        Assert.All(copy.m_Tabs, tab => Assert.Same(copy.Transform, tab.Transform.Parent!.Parent!.Parent));
        Assert.Same(copy.Get<Goal>(), copy.Target);
        Assert.Same(template.Picture, copy.Picture);
        // This mark belongs to the Bullet prefab, outside the copied tree, so the reference stays
        // as it is.
        Assert.Same(template.SpawnedMark, copy.SpawnedMark);
        Assert.Equal((7, 12L, "007", template.Tint, template.Border), (copy.Inherited, copy.Maybe, copy.Words, copy.Tint, copy.Border));

        // Lists, arrays and the records in them are the copy's own, so changing them must not
        // reach the template.
        copy.Lines[0].Text = "变了";
        copy.Numbers[0] = 9;
        Assert.Equal(("你好", 3), (template.Lines[0].Text, template.Numbers[0]));
        // The handler was bound to the template's OnDone and has to be bound anew to the copy, or
        // the template would hear it.
        copy.Done!();
        Assert.Equal("done", copy.Heard[^1]);
        Assert.Empty(template.Heard);
    }

    [Fact]
    public void What_code_listens_to_is_not_copied()
    {
        var first = Load().Instantiate();
        // Added at run time and not named in a template, so a copy has to leave it out, unlike
        // OnDone.
        first.Done += () => first.Heard.Add("from code");
        var second = first.Instantiate();
        second.Done!();
        // A single waking line also shows that the second did not take over what the first had
        // heard.
        Assert.Equal(["woke with 青岚谷", "done"], second.Heard);
        Assert.Single(first.Heard);
    }

    /// <summary>
    /// The empty parameter list gives the struct a constructor that runs these initialisers. A
    /// default value would have zeros instead of 20 and 4.
    /// </summary>
    public record struct Look()
    {
        public float Size { get; set; } = 20;
        public int Weight { get; set; } = 4;
    }

    public sealed class Painting : Component
    {
        /// <summary>
        /// One frame that new Paintings start out with. Writing a template's width into it directly
        /// would change it for the others as well.
        /// </summary>
        private static readonly Frame shared = new() { Width = 3, Colour = Color.Red };
        public Look Look { get; set; } = new() { Weight = 7 };
        public Frame Frame = shared;
        public List<SignalReaction> Reactions = [];
        public int Hung;
        public static Frame Shared => shared;
        private void Hang() => Hung++;
    }

    public sealed class Frame
    {
        public int Width = 1;
        public Color Colour;
    }

    [Fact]
    public void A_record_written_in_part_keeps_the_rest_of_what_its_owner_gave_it()
    {
        content.Write("~/picture.prefab", """
            TemplateTests.Painting:
              Look: {Size: 30}
              Frame: {Width: 5}
              Reactions: [{Signal: hang, Happened: Hang}]
            """).Open(world);
        var painting = world.Assets.Get<Painting>("Assets/BuildSource/picture.prefab")!.Instantiate();
        // The 30 comes from the file and the 7 from Painting's initialiser. Building a fresh Look
        // would give a weight of 4.
        Assert.Equal((30, 7), (painting.Look.Size, painting.Look.Weight));
        // The frame keeps the red of the shared one, whose width has to be 3 still.
        Assert.Equal((5, Color.Red), (painting.Frame.Width, painting.Frame.Colour));
        Assert.Equal(3, Painting.Shared.Width);
        painting.Reactions[0].Happened!();
        Assert.Equal(1, painting.Hung);
    }

    [Fact]
    public void Embedded_templates_are_changed_member_by_member()
    {
        content.Write("~/inner.prefab", """
            fill: 10
            TemplateTests.Everything: {Border: 20, Lines: [{Text: 一}], Acts: [{class: Jump, Height: 2}], Panel: ., Anchor: ., Target: .}
            Goal:
            /Title: {Mark: 原来}
            """).Write("~/outer.prefab", """
            use: ~/inner.prefab
            width: 300
            TemplateTests.Everything: {Border: {Left: 5}, Lines: [{Delay: 9}]}
            /Title: {Mark: 换了}
            /More: {left: 4, size: [50, 60], at: [0, 7]}
            """).Open(world);
        var it = world.Assets.Get<Everything>("Assets/BuildSource/outer.prefab")!;
        // A record is merged: Left becomes 5 and the other edges keep the inner 20.
        Assert.Equal(new Edges(5, 20, 20, 20), it.Border);
        // A list is replaced as a whole, so the inner text is gone and the new entry starts from
        // the defaults of Line.
        Assert.Equal(("", 9f), (it.Lines.Single().Text, it.Lines.Single().Delay));
        Assert.Equal((2f, "换了"), (((Jump)it.Acts[0]).Height, it.m_Title.Text));

        // Given a width, it no longer stretches across its parent, but still up and down.
        var screen = SceneObject.Detached("screen", rectangle: true);
        screen.Rect.SizeDelta = new(1000, 800);
        it.Transform.SetParent(screen.Transform, keepWorld: false);
        // The inner margin of 10 leaves 800 - 20 = 780 in height, from -390 up. The width of 300
        // lies around the middle, from -150.
        Assert.Equal(new Rect(-150, -390, 300, 780), it.Rect.WorldRect);
        // Four from the left edge is -150 + 4 = -146. Upwards, the middle sits at 7 and half of 60
        // lies below it: 7 - 30 = -23.
        Assert.Equal(new Rect(-146, -23, 50, 60), it.Owner.Find("More")!.Rect.WorldRect);
    }

    [Fact]
    public void A_long_list_opens_at_its_top()
    {
        content.Write("~/list.prefab", """
            fill: 0
            Canvas:
            /Scroll:
              size: [300, 200]
              ScrollView: {Content: List}
              /List:
                left: 0
                right: 0
                top: 0
                FitToContent:
                VerticalLayout:
                /Row: {repeat: 9, size: [300, 50]}
            """).Open(world);
        var view = world.Assets.Get<SceneObject>("Assets/BuildSource/list.prefab")!.Instantiate().AllBelow<ScrollView>()[0];
        // The layout has to run once before the content has its size.
        world.Step();
        // Nine rows of 50 make 450, more than the 200 in view, and a vertical position of 1 is the
        // top.
        Assert.Equal((450f, 1f), (view.Content.Size.y, view.VerticalPosition));
    }

    [Fact]
    public void A_copied_asset_has_records_of_its_own()
    {
        content.Write("~/run.anim", "Length: 0.8").Write("~/show.playable", "Tracks: [{class: AnimationTrack, Clips: [{Clip: ~/run.anim, Start: 1}]}]").Open(world);
        var show = world.Assets.Get<Timeline>("Assets/BuildSource/show.playable")!;
        var own = show.Copy();
        own.Tracks[0].AllClips[0].Start = 9;
        // The file gives a start to the clip alone, and the track answers with it. Were the
        // records shared, this would be 9. Unlike a copied object, the copied asset keeps its
        // name.
        Assert.Equal(("show", 1), (own.Name, show.Tracks[0].Start));
        // The animation inside is an asset of its own and stays shared.
        Assert.Same(((AnimationTrack)show.Tracks[0]).Clips[0].Clip, ((AnimationTrack)own.Tracks[0]).Clips[0].Clip);
    }

    [Fact]
    public void A_copy_takes_its_place_before_it_wakes()
    {
        var stand = new SceneObject("stand");
        stand.Transform.Position = new(10, 0, 0);
        stand.Transform.LocalEuler = new(0, 90, 0);
        var template = SceneObject.Detached("thing");
        template.Transform.LocalPosition = new(0, 0, 2);
        template.Add<Witness>();

        // The stand is turned by 90 degrees about y, which takes the local (0, 0, 2) to (2, 0, 0).
        // Added to its place at 10 that gives 12.
        Assert.True(template.Instantiate(stand.Transform).Get<Witness>()!.Woke.IsNear(new(12, 0, 0)));
        // With keepWorld the template's own place counts as a world position, and the stand
        // doesn't move it.
        Assert.True(template.Instantiate(stand.Transform, keepWorld: true).Get<Witness>()!.Woke.IsNear(new(0, 0, 2)));
        Assert.True(template.Instantiate(new(1, 2, 3), Quaternion.Identity, stand.Transform).Get<Witness>()!.Woke.IsNear(new(1, 2, 3)));
        Assert.Same(world.Scenes.Active, template.Instantiate().Scene);
    }

    private sealed class Witness : Component
    {
        public Vector3 Woke;
        /// <summary>
        /// Keeps the position of this very moment, so a copy that was placed after waking would be
        /// found out.
        /// </summary>
        protected internal override void OnWake() => Woke = Transform.Position;
    }
}
