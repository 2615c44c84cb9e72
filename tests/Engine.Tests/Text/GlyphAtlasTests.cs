/*
 * Checks how the painter's glyph atlas makes, keeps and drops letter images, watched through the
 * vertices that text blocks leave in the painter. A frame is Begin, then BeginPass, then the
 * drawing, and a Matrix for the frame is set after BeginPass. The atlas lives as long as the
 * painter, so earlier frames of a test decide what later ones find ready.
 */
namespace Engine.Tests;

public sealed class GlyphAtlasTests
{
    private readonly Painter painter = new();

    private int Draw(params TextBlock[] blocks)
    {
        painter.Begin();
        painter.BeginPass(null, 1920, 1080, Color.Black);
        foreach (var block in blocks)
            block.Draw(painter);
        // A drawn letter has four vertices, so this is the number of letters that were really
        // drawn.
        return painter.Vertices.Length / 4;
    }

    private static TextBlock Block(int first, int count, float size) =>
        new() { Text = string.Concat(Enumerable.Range(first, count).Select(c => (char)c)), Style = new() { Size = size } };

    [Fact]
    public void New_letters_come_over_several_frames()
    {
        painter.Glyphs.TimePerFrame = 0.2f;
        Draw(Block('一', 1, 20));
        var block = Block('丁', 25, 20);
        // Letters not made yet are left out instead of holding up the frame: 10 come at first, 10
        // more next, then the last 5.
        Assert.Equal([10, 20, 25, 25], Enumerable.Range(0, 4).Select(_ => Draw(block)));
    }

    [Fact]
    public void Old_letters_make_room_and_return_when_they_are_needed()
    {
        painter.Glyphs.PagesToKeep = 4;
        painter.Glyphs.TimePerFrame = 1000;
        var first = Block('一', 400, 90);
        for (var i = 0; i < 10; i++)
        {
            // The ranges start 1000 apart and hold 400 letters, so no two blocks share a letter
            // and each one needs new room.
            var next = Block('一' + 1000 * (i + 1), 400, i % 2 == 0 ? 90 : 60);
            for (var frame = 0; frame < 130; frame++)
                Assert.Equal(400, Draw(next));
        }
        Assert.InRange(painter.Glyphs.Pages, 4, 12);
        painter.Glyphs.PagesToKeep = 3;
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
        // Equal widths in the texture and on the screen mean one texel for each pixel. An image
        // made for scale 1 would be 16 wide and stretched to 32.
        Assert.Equal(painter.Vertices[1].Position.x - painter.Vertices[0].Position.x, pixels, 0.01f);
        Assert.Equal(32, pixels, 0.01f);
    }

    [Fact]
    public void A_text_that_will_grow_has_its_letters_made_once()
    {
        var block = Block('一', 10, 20);
        Draw();
        painter.Matrix = System.Numerics.Matrix4x4.CreateScale(2);
        block.Expect(painter);
        // Expect is told the final scale of 2 beforehand. The count of 10 for ten letters shows
        // that no images were made for the scales on the way.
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
            // The frame is written out here because Draw takes a params array, and that array
            // would count as an allocation.
            painter.Begin();
            painter.BeginPass(null, 1920, 1080, Color.Black);
            block.Text = block.Text;
            block.Style = block.Style with { Color = new(1, 1, i / 10f) };
            block.Draw(painter);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
