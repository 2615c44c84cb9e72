namespace Engine.Tests;

public sealed class TextFieldTests : IDisposable
{
    private readonly World world = new();
    private readonly Canvas canvas = Canvas.Create("canvas");
    private readonly TextField field;
    private readonly List<string> log = [];

    public TextFieldTests()
    {
        field = Make(540);
        field.Changed += text => log.Add(text);
    }

    public void Dispose() => world.Dispose();

    /// <summary>A field of 200 x 40 units, with letters 10 units wide and Chinese ones 20.</summary>
    private TextField Make(float y)
    {
        var it = SceneObject.Detached("field", rectangle: true);
        it.Rect.Size = new(200, 40);
        var made = it.Add<TextField>();
        made.Display = new SceneObject("text", it.Transform).Add<Label>();
        made.Display.Rect.Stretch();
        made.Placeholder = new SceneObject("placeholder", it.Transform).Add<Label>();
        it.Transform.SetParent(canvas.Transform, keepWorld: false);
        it.Rect.Position = new(960, y);
        return made;
    }

    private void Compose(string text)
    {
        world.Input.Post(new(InputKind.Composing) { Text = text });
        world.Step();
    }

    [Fact]
    public void Chinese_is_composed_before_it_is_written()
    {
        world.Type(field, "林");
        Assert.True(field.IsFocused);
        Assert.False(field.Placeholder!.Owner.Active);
        Compose("wan");
        Assert.Equal(("林", "林wan"), (field.Text, field.Display.Text));
        // The input method's window belongs to the end of what it composes.
        Assert.Equal(860 + 20 + 30, world.Input.TextArea!.Value.x);
        world.Tap(Key.Backspace);
        Compose("wa");
        Assert.Equal("林wa", field.Display.Text);
        Compose("");
        world.Type(field, "晚");
        Assert.Equal(("林晚", "林晚"), (field.Text, field.Display.Text));
        Assert.Equal(["林", "林晚"], log);

        world.Tap(Key.A, Key.Control);
        Compose("q");
        Assert.Equal("q", field.Display.Text);
        world.Tap(new Vector2(100, 100));
        Assert.Equal((false, "", "", null), (field.IsFocused, field.Text, field.Display.Text, world.Input.TextArea));
        Assert.True(field.Placeholder.Owner.Active);
    }

    public static TheoryData<string, Action<World>, string> Keys => new()
    {
        { "typing at the caret", w => { w.Tap(Key.Left); Type(w, "x"); }, "一二x😀" },
        { "a character of two halves goes as a whole", w => w.Tap(Key.Backspace), "一二" },
        { "and so it does forwards", w => { w.Tap(Key.Left); w.Tap(Key.Delete); }, "一二" },
        { "selecting and replacing", w => { w.Tap(Key.Home); w.Tap(Key.Right, Key.Shift); Type(w, "x"); }, "x二😀" },
        { "an arrow leaves the selection at its end", w => { w.Tap(Key.A, Key.Control); w.Tap(Key.Left); Type(w, "x"); }, "x一二😀" },
        { "copying", w => { w.Tap(Key.A, Key.Control); w.Tap(Key.C, Key.Control); w.Tap(Key.End); w.Tap(Key.V, Key.Control); }, "一二😀一二😀" },
        { "cutting", w => { w.Tap(Key.Home, Key.Shift); w.Tap(Key.X, Key.Control); Type(w, "y"); w.Tap(Key.V, Key.Control); }, "y一二😀" },
        { "only one line is pasted into one line", w => { w.Input.Clipboard.Text = "a\r\nb\tc"; w.Tap(Key.V, Key.Control); }, "一二😀abc" },
        { "no more than fits in", w => Type(w, "1234567"), "一二😀123456" },
        { "and no halves", w => Type(w, "12345😀"), "一二😀12345" },
    };

    private static void Type(World world, string text)
    {
        world.Input.Post(new(InputKind.Text) { Text = text });
        world.Step();
    }

    [Theory, MemberData(nameof(Keys))]
    public void Keys_edit_the_text(string what, Action<World> act, string expected)
    {
        field.MaxLength = 10;
        field.TakeFocus();
        field.Text = "一二😀";
        act(world);
        Assert.True(expected == field.Text, $"{what}: {field.Text}");
    }

    [Fact]
    public void The_mouse_sets_caret_and_selection()
    {
        field.Text = "abcdef";
        world.Tap(new Vector2(860 + 21, 540));
        Type(world, "1");
        Assert.Equal("ab1cdef", field.Text);
        world.Press(new(861, 540));
        world.MoveTo(new(862 + 30, 540));
        world.Release(new(862 + 30, 540));
        Type(world, "2");
        Assert.Equal("2cdef", field.Text);
        world.Tap(field);
        world.Tap(field);
        Type(world, "3");
        Assert.Equal("3", field.Text);
    }

    [Fact]
    public void Long_text_moves_so_that_the_caret_is_seen()
    {
        world.Type(field, new string('字', 20));
        Assert.InRange(world.Input.TextArea!.Value.x, 1050, 1060);
        world.Tap(Key.Home);
        Assert.Equal(860, world.Input.TextArea!.Value.x);
        field.Text = "短";
        world.Step();
        Assert.Equal(880, world.Input.TextArea!.Value.x);
    }

    [Fact]
    public void A_password_is_neither_shown_nor_copied()
    {
        field.IsPassword = true;
        world.Type(field, "geheim");
        Assert.Equal("●●●●●●", field.Display.Text);
        world.Tap(Key.A, Key.Control);
        world.Tap(Key.X, Key.Control);
        Assert.Equal(("geheim", ""), (field.Text, world.Input.Clipboard.Text));
    }

    [Fact]
    public void Enter_submits_and_tab_goes_on()
    {
        var next = Make(400);
        field.Submitted += text => log.Add($"submitted {text}");
        field.FocusLost += text => log.Add($"left {text}");
        world.Type(field, "a");
        world.Tap(Key.Enter);
        world.Tap(Key.Tab);
        Assert.True(next.IsFocused);
        world.Tap(Key.Tab, Key.Shift);
        Assert.True(field.IsFocused);
        field.Owner.Active = false;
        Type(world, "lost");
        Assert.Equal(["a", "submitted a", "left a", "left a"], log);
    }

    [Fact]
    public void Several_lines_are_written_up_and_down()
    {
        field.IsMultiline = true;
        field.Display = field.Display;
        field.Rect.Height = 200;
        world.Type(field, "abcd");
        world.Tap(Key.Enter);
        Type(world, "e");
        world.Tap(Key.Enter);
        Type(world, "fghi");
        world.Tap(Key.Up);
        world.Tap(Key.Up);
        Type(world, "1");
        Assert.Equal("abcd1\ne\nfghi", field.Text);
    }

    [Fact]
    public void A_copy_of_a_field_in_use_is_a_field_of_its_own()
    {
        (field.IsMultiline, field.Text) = (true, "a\nb");
        world.Type(field, "c");
        var copy = field.Instantiate(canvas.Transform);
        copy.Rect.Position = new(960, 300);
        world.Type(copy, "d");
        Assert.Equal(("a\nbc", "a\nbcd"), (field.Text, copy.Display.Text));
        Assert.Equal((false, true), (field.IsFocused, copy.IsFocused));
    }
}
