/*
 * Checks the geometry that a Painter makes, without a world or a window. The constructor opens a
 * pass of 200 by 100 pixels, and each test then draws or clips and reads back vertices, indices or
 * the clip.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class PainterTests
{
    private readonly Painter painter = new();
    private readonly Texture texture = new(100, 100, new byte[100 * 100 * 4]);

    public PainterTests()
    {
        painter.Begin();
        painter.BeginPass(null, 200, 100, Color.Black);
    }

    [Theory]
    [InlineData(50, 50, new[] { -4f, 16, 44, 54 }, new[] { 52f, 42, 20, 0 })]
    [InlineData(7, 50, new[] { -4f, 6, 6, 11 }, new[] { 52f, 47, 10, 0 })] // half the room its borders need: all shrink alike
    public void Nine_slices_keep_their_corners(float width, float height, float[] columns, float[] rows)
    {
        // Borders and outsets go left, top, right, bottom. At a width of 50 the columns are 0 - 4,
        // then 20 further in, and 50 + 4 with 10 less before it.
        var sprite = new Sprite(texture, new(10, 10, 50, 50)) { Border = new(20, 10, 10, 20), Outset = new(4, 2, 4, 0) };
        painter.NineSlice(sprite, new(0, 0, width, height), Color.White);

        Assert.Equal(54, painter.Indices.Length);
        for (var i = 0; i < 4; i++)
        {
            Assert.Equal(columns[i], painter.Vertices[i].Position.x, 0.001f);
            Assert.Equal(rows[i], painter.Vertices[i * 4].Position.y, 0.001f);
        }
        Assert.Equal([0.1f, 0.3f, 0.5f, 0.6f], painter.Vertices[..4].ToArray().Select(v => v.Uv.x));
        Assert.Equal([0.1f, 0.2f, 0.4f, 0.6f], new[] { 0, 4, 8, 12 }.Select(i => painter.Vertices[i].Uv.y));
    }

    [Fact]
    public void Clips_nest_in_pixels_whatever_the_coordinates()
    {
        // The camera shows 400 by 200 units on 200 by 100 pixels, so a unit is half a pixel.
        painter.SetCamera(Matrix4x4.CreateOrthographicOffCenter(0, 400, 0, 200, -1, 1));
        painter.Matrix = Matrix4x4.CreateTranslation(100, 0, 0);
        painter.ClipTo(new(0, 0, 100, 100));
        Assert.Equal(new Texture.Region(50, 50, 50, 50), painter.Clip);
        painter.ClipTo(new(-1000, 50, 1050, 1000));
        Assert.Equal(new Texture.Region(50, 50, 25, 25), painter.Clip);
        painter.ClipTo(new(500, 500, 10, 10));
        Assert.Equal(0, painter.Clip!.Value.Width * painter.Clip.Value.Height);
    }

    /// <summary>
    /// Three bytes are no picture in any format, and the decoder must throw instead of returning an
    /// empty texture.
    /// </summary>
    [Fact]
    public void Pictures_that_are_none_say_so() =>
        Assert.Throws<InvalidDataException>(() => Texture.Decode([1, 2, 3]));
}
