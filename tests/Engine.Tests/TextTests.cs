/*
 * Checks text layout, markup, overflow and colours of TextBlock, and the glyph atlas behind it.
 * The layout tests need no painter: they set text, area and style and read the lines, sizes and
 * places that follow. Sizes are mostly 10 with a line height of 1, so a Chinese character takes 10
 * by 10 and a Latin letter 5 by 10, and the expected numbers can be added up. The drawing tests
 * read the painter's vertices instead.
 */
namespace Engine.Tests;

/// <summary>Without a font file, Chinese characters are as wide as the size and others half of it.</summary>
public sealed class TextBlockTests
{
    /// <summary>
    /// A width of 0 means that lines do not wrap, as the size of 70 by 10 in Wrapping_grows_down
    /// shows.
    /// </summary>
    private static TextBlock Block(string text, float width = 0, float height = 0, TextStyle? style = null) =>
        new() { Text = text, Area = new(0, 0, width, height), Style = style ?? new() { Size = 10, LineHeight = 1 } };

    private static string[] Lines(TextBlock block)
    {
        var plain = block.Plain;
        // First and Count are positions in Plain, where the tags are gone, and not in Text.
        // TrimEnd drops the blank at which a line was broken.
        return [.. block.Lines.ToArray().Select(line => plain.Substring(line.First, line.Count).TrimEnd())];
    }

    /// <summary>
    /// A width of 40 holds four Chinese characters or eight Latin letters. A word too long for a
    /// line is cut at the width, \r\n breaks once, a break at the end opens an empty line, and the
    /// two halves of a surrogate pair stay together.
    /// </summary>
    [Theory]
    [InlineData("一二三四五", "一二三四", "五")]
    [InlineData("一二三四，五", "一二三", "四，五")] // no comma begins a line
    [InlineData("一二三（四五）", "一二三", "（四五）")] // no bracket ends one
    [InlineData("one two three", "one two", "three")]
    [InlineData("abcdefghijkl", "abcdefgh", "ijkl")]
    [InlineData("剑客abc走了", "剑客abc", "走了")]
    [InlineData("一\n二\r\n三\n", "一", "二", "三", "")]
    [InlineData("一二三😀😀", "一二三😀", "😀")]
    public void Lines_break_where_readers_expect(string text, params string[] lines) =>
        Assert.Equal(lines, Lines(Block(text, width: 40)));

    /// <summary>
    /// The colours belong to the letters of the plain text in order, and null means that the letter
    /// has none of its own. An unknown colour name keeps the colour around it, yet its closing tag
    /// is still matched, so 同 stays green and the last 白 has none. Tags may cross, and their case
    /// does not matter.
    /// </summary>
    [Theory]
    [InlineData("<color=red>红</color>白<COLOR=#00FF00>绿<color=nothing>同</color></COLOR>白", "红白绿同白", "#FF0000FF", null, "#00FF00FF", "#00FF00FF", null)]
    [InlineData("a<size=33.6><b>b</size></b>c", "abc", null, null, null)]
    [InlineData("3 < 4 > 2 <i>x</i> <size=big>", "3 < 4 > 2 <i>x</i> <size=big>")]
    [InlineData("<<color=red>a", "<a", null, "#FF0000FF")]
    public void Tags_it_knows_take_effect_and_others_are_text(string text, string plain, params string?[] colors)
    {
        var block = Block(text);
        Assert.Equal(plain, block.Plain);
        for (var i = 0; i < colors.Length; i++)
            Assert.Equal(colors[i] is { } color ? Color.Parse(color) : (Color?)null, block.Letters[i].Color);
        block.HasMarkup = false;
        Assert.Equal(text, block.Plain);
    }

    [Fact]
    public void It_tells_sizes_and_places()
    {
        var block = Block("一<size=20>二</size>\nab", style: new() { Size = 10, LineHeight = 1.5f, Spacing = 1 });
        // The first line is 10 + 1 + 20 = 31 wide and 20 * 1.5 = 30 high, the second 5 + 1 + 5 =
        // 11 wide and 15 high.
        Assert.Equal(new(31, 45), block.NaturalSize);
        block.Area = new(100, 100, 51, 65);
        block.Style = block.Style with { Across = Align.Middle, Down = Align.End };
        // The y axis points up, so Align.End puts the text on the lower edge at 100 and the first
        // line starts at 115. Across, (51 - 31) / 2 = 10 is left on both sides, and 二 follows at
        // 110 + 10 + 1 = 121.
        Assert.Equal(new(121, 115, 20, 30), block.PlaceOf(1));
        Assert.Equal(new(120, 100, 5, 15), block.PlaceOf(3));
        Assert.Equal(new(131, 100, 0, 15), block.PlaceOf(5)); // a caret behind the last letter
        // A point picks the caret position nearest to it: 117 is past the middle of 一, which
        // covers 110 to 120, and so gives 1. Points outside the text fall to the nearest line and
        // its nearer end.
        Assert.Equal([0, 1, 2, 3, 4, 5], new Vector2[] { new(0, 120), new(117, 120), new(150, 120), new(0, 0), new(126, 0), new(999, 0) }.Select(block.CharacterAt));
    }

    [Fact]
    public void Wrapping_grows_down()
    {
        var block = Block("一二三四五六七");
        // Asking for a height leaves the block as it is: Size below is still that of a single
        // line.
        Assert.Equal(10, block.HeightFor(70));
        Assert.Equal(20, block.HeightFor(69));
        Assert.Equal(new(70, 10), block.Size);
    }

    [Fact]
    public void What_has_no_room_is_cut_or_shrinks()
    {
        var style = new TextStyle { Size = 10, LineHeight = 1, Overflow = TextOverflow.Cut };
        // A height of 25 has room for two lines of 10, so 九 on the third is dropped.
        Assert.Equal(["一二三四", "五六七八"], Lines(Block("一二三四五六七八九", 40, 25, style)));
        Assert.Equal(["一二三四"], Lines(Block("一二三四五六七八九", 40, 25, style with { Wrap = false })));

        var dots = Block("一二三四五六七八九", 40, 25, style with { Overflow = TextOverflow.Dots });
        Assert.Equal(["一二三四", "五六七"], Lines(dots));
        // The dots are half a character wide and need room themselves: 八 gives way, and 3 * 10 + 5
        // = 35 remain. The line's count does not include them.
        Assert.Equal(35, dots.Lines[1].Width);

        // At size 10 the eight characters need 80, so the size has to come down to at most 5.
        // SmallestSize allows that, and all eight must remain.
        var fitted = Block("一二三四五六七八", 40, 10, style with { SmallestSize = 2, Wrap = false });
        Assert.InRange(fitted.Size.x, 37, 40);
        Assert.Equal(8, fitted.Lines[0].Count);

        // Between these there is no size that a float could hold.
        Assert.NotEqual(default, Block("一二", 40, 10, style with { Size = 1 << 24, SmallestSize = (1 << 23) + 1 }).Size);
    }

    [Fact]
    public void Letters_appear_one_by_one_in_their_colours()
    {
        var painter = new Painter();
        painter.Begin();
        painter.BeginPass(null, 100, 100, Color.Black);
        painter.Opacity = 0.5f;
        var block = Block("a <color=#0000FF>b</color>c", style: new() { Size = 10, Color = Color.Red });
        // The limit of 3 counts the blank too, which leaves no vertices: a and b make 2 * 4 = 8,
        // and c is not reached.
        block.Draw(painter, 3);
        Assert.Equal(
            [Color.Red.WithAlpha(0.5f).Packed, Color.Blue.WithAlpha(0.5f).Packed],
            painter.Vertices.ToArray().Select(vertex => vertex.Color).Distinct());
        Assert.Equal(8, painter.Vertices.Length);
    }

    /// <summary>
    /// The style's own colour decides whether a tag's colour is changed. The same green stays
    /// beside white, but becomes darker beside dark ink. White on ink falls back to the ink itself,
    /// and a tag that is dark already is kept.
    /// </summary>
    [Theory]
    [InlineData("#FFFFFF", "#33FF33", "#33FF33")]
    [InlineData("#241D22", "#33FF33", "#2F8F4E")]
    [InlineData("#FFFAF0", "#FFFF00", "#F7C64B")]
    [InlineData("#241D22", "white", "#241D22")]
    [InlineData("#241D22", "#123456", "#123456")]
    public void Bright_tags_can_be_read_on_paper_and_on_ink(string own, string tag, string drawn)
    {
        var painter = new Painter();
        painter.Begin();
        painter.BeginPass(null, 100, 100, Color.Black);
        Block($"<color={tag}>升</color>", style: new() { Size = 10, Color = Color.Parse(own) }).Draw(painter);
        Assert.Equal(Color.Parse(drawn).Packed, painter.Vertices[0].Color);
    }
}

/// <summary>
/// Covers the atlas behind the text: how many letters one frame may add, when pages are given up,
/// at which scale images are made, and that settled text allocates nothing.
/// </summary>
public sealed class GlyphAtlasTests
{
    private readonly Painter painter = new();

    private int Draw(params TextBlock[] blocks)
    {
        painter.Begin();
        painter.BeginPass(null, 1920, 1080, Color.Black);
        foreach (var block in blocks)
            block.Draw(painter);
        return painter.Vertices.Length / 4;
    }

    private static TextBlock Block(int first, int count, float size) =>
        new() { Text = string.Concat(Enumerable.Range(first, count).Select(c => (char)c)), Style = new() { Size = size } };

    [Fact]
    public void New_letters_come_over_several_frames()
    {
        // A small time budget spreads the 25 new letters over three frames.
        painter.Glyphs.TimePerFrame = 0.2f;
        Draw(Block('一', 1, 20));
        var block = Block('丁', 25, 20);
        Assert.Equal([10, 20, 25, 25], Enumerable.Range(0, 4).Select(_ => Draw(block)));
    }

    [Fact]
    public void Old_letters_make_room_and_return_when_they_are_needed()
    {
        painter.Glyphs.PagesToKeep = 4;
        // A budget this large lets 400 letters arrive within one frame, so the loop below can
        // demand the full count from the first frame on.
        painter.Glyphs.TimePerFrame = 1000;
        var first = Block('一', 400, 90);
        for (var i = 0; i < 10; i++)
        {
            var next = Block('一' + 1000 * (i + 1), 400, i % 2 == 0 ? 90 : 60);
            for (var frame = 0; frame < 130; frame++)
                Assert.Equal(400, Draw(next));
        }
        Assert.InRange(painter.Glyphs.Pages, 4, 12);
        painter.Glyphs.PagesToKeep = 3;
        // Renew empties the atlas at once, and the next drawing fills it again from nothing.
        painter.Glyphs.Renew();
        Assert.Equal(0, painter.Glyphs.Pages);
        Assert.Equal(400, Draw(first));
        Assert.All(painter.Vertices.ToArray(), vertex => Assert.InRange(vertex.Uv.x, 0, 1));
    }

    [Fact]
    public void Letters_are_drawn_for_the_pixels_they_cover()
    {
        var block = Block('一', 1, 20);
        painter.Begin();
        painter.BeginPass(null, 1920, 1080, Color.Black);
        painter.Matrix = System.Numerics.Matrix4x4.CreateScale(2);
        block.Draw(painter);
        var pixels = (painter.Vertices[1].Uv.x - painter.Vertices[0].Uv.x) * painter.Calls[0].State.Texture.Width;
        Assert.Equal(painter.Vertices[1].Position.x - painter.Vertices[0].Position.x, pixels, 0.01f);
        Assert.Equal(32, pixels, 0.01f);
    }

    [Fact]
    public void A_text_that_will_grow_has_its_letters_made_once()
    {
        var block = Block('一', 10, 20);
        // An empty frame opens a pass, so that the matrix for Expect can be set without drawing a
        // letter.
        Draw();
        painter.Matrix = System.Numerics.Matrix4x4.CreateScale(2);
        block.Expect(painter);
        foreach (var size in (float[])[0.1f, 0.5f, 1, 1.5f, 2, 2])
        {
            Draw();
            painter.Matrix = System.Numerics.Matrix4x4.CreateScale(size);
            block.Draw(painter);
        }
        Assert.Equal(10, painter.Glyphs.Count);
    }

    [Fact]
    public void Warm_text_allocates_nothing()
    {
        var block = Block('一', 100, 20);
        for (var i = 0; i < 10; i++)
            Draw(block);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 10; i++)
        {
            painter.Begin();
            painter.BeginPass(null, 1920, 1080, Color.Black);
            block.Text = block.Text;
            // The changing colour keeps the style from being equal to the last one, so the test
            // also covers blocks that fade.
            block.Style = block.Style with { Color = new(1, 1, i / 10f) };
            block.Draw(painter);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
