/*
 * Paints small scenes into a hidden window of 64 x 32 pixels and reads colours back to check what
 * OpenGL made of them. Apart from the test of a frame's end, the tests hand a callback to Draw of
 * the base class and ask the function it returns for single points. Within a callback, a texture
 * is painted in a pass of its own before a later pass shows it. Expected colours have one
 * hexadecimal digit a channel, so they are rounded to steps of 17.
 */
namespace Engine.Desktop.Tests.Drawing;

public sealed class GlGraphicsTests : OffscreenTest
{
    private static readonly Rect whole = new(0, 0, 1, 1);

    /// <summary>Red above, blue below; the right half lets 40 % through.</summary>
    private static Texture Flag() => new(2, 2, [255, 0, 0, 255, 255, 0, 0, 153, 0, 0, 255, 255, 0, 0, 255, 153]);

    [GraphicsFact]
    public void Pictures_stand_upright_on_the_window_and_on_surfaces()
    {
        var surface = new Texture(32, 32, null);
        var color = Draw(painter =>
        {
            painter.BeginPass(surface, 32, 32, Color.Clear);
            painter.Picture(Flag(), new(0, 0, 32, 32), whole, Color.White);
            painter.BeginPass(null, 64, 32, Color.White);
            painter.Picture(Flag(), new(0, 0, 32, 32), whole, Color.White);
            painter.Picture(surface, new(32, 0, 32, 32), whole, Color.White);
        });
        foreach (var left in (int[])[0, 32])
        {
            Assert.Equal("#F00", color(left + 2, 2));
            Assert.Equal("#00F", color(left + 2, 29));
            // Alpha 153 / 255 = 0.6 over white leaves 0.4 of green and blue, that is 102, written
            // as 6. The detour over the surface must give the same colour, so the surface has to
            // keep its transparency until it is shown on the window.
            Assert.Equal("#F66", color(left + 29, 2));
        }
    }

    [GraphicsFact]
    public void Clips_count_from_the_top_left_of_their_surface()
    {
        var surface = new Texture(32, 32, null);
        var color = Draw(painter =>
        {
            painter.BeginPass(surface, 32, 32, Color.Black);
            painter.Clip = new(0, 0, 32, 8);
            painter.Picture(Painter.White, new(0, 0, 32, 32), whole, Color.Red);
            painter.BeginPass(null, 64, 32, Color.Black);
            painter.Picture(surface, new(0, 0, 32, 32), whole, Color.White);
            painter.Clip = new(32, 0, 32, 8);
            painter.Picture(Painter.White, new(0, 0, 64, 32), whole, Color.Green);
        });
        // Counted from the bottom, clips of height 8 would cover rows 24 to 31 and leave row 4
        // black. Green is painted across the whole window, so red at (5, 4) also shows that the
        // second clip's left edge holds.
        Assert.Equal(["#F00", "#000", "#0F0", "#000"], [color(5, 4), color(5, 12), color(40, 4), color(40, 12)]);
    }

    [GraphicsFact]
    public void Blends_and_effects()
    {
        var orange = new Texture(1, 1, [255, 102, 0, 255]);
        (Blend, Effect, string Expected)[] cases =
        [
            (Blend.Alpha, Effect.Multiply, "#942"),
            (Blend.Add, Effect.Multiply, "#946"),
            (Blend.Alpha, Effect.Silhouette, "#99B"),
            (Blend.Alpha, Effect.Gray, "#557"),
        ];
        var color = Draw(painter =>
        {
            // The background is 0.4 blue and the picture covers 0.6. Alpha gives red 0.6, green
            // 0.4 * 0.6 = 0.24 and blue 0.4 * 0.4 = 0.16, hence "#942". Add keeps all of the blue,
            // hence 6. Silhouette puts the white tint in place of the orange: 0.6, 0.6 and 0.6 +
            // 0.16 = 0.76.
            painter.BeginPass(null, 64, 32, new(0, 0, 0.4f));
            for (var i = 0; i < cases.Length; i++)
            {
                (painter.Blend, painter.Effect, _) = cases[i];
                painter.Picture(orange, new(i * 16, 0, 16, 32), whole, new(1, 1, 1, 0.6f));
            }
        });
        Assert.Equal(cases.Select(c => c.Expected), cases.Select((_, i) => color(i * 16 + 8, 5)));
    }

    [GraphicsFact]
    public void Samples_smooth_the_edges()
    {
        ((GlGraphics)Window.Graphics).Samples = 4;
        var color = Draw(painter =>
        {
            painter.BeginPass(null, 64, 32, Color.Black);
            painter.Picture(Painter.White, new(0, 0, 10.5f, 32), whole, Color.White);
        });
        // The edge at 10.5 runs through the middle of column 10. Column 9 is fully covered and
        // column 11 not at all; without several samples a pixel, column 10 would be one or the
        // other too.
        Assert.Equal(["#FFF", "#000"], [color(9, 5), color(11, 5)]);
        Assert.DoesNotContain(color(10, 5), (string[])["#FFF", "#000"]);
    }

    [GraphicsFact]
    public void Samples_smooth_the_edges_on_textures_too()
    {
        ((GlGraphics)Window.Graphics).Samples = 4;
        // Two sizes in one frame, the larger first: what is kept for smoothing one target must not
        // be taken as it is for the next.
        Texture large = new(64, 32, null), small = new(16, 32, null);
        var color = Draw(painter =>
        {
            foreach (var target in (Texture[])[large, small])
            {
                painter.BeginPass(target, target.Width, target.Height, default);
                painter.Picture(Painter.White, new(0, 0, 10.5f, 32), whole, Color.White);
            }
            painter.BeginPass(null, 64, 32, Color.Black);
            painter.Picture(small, new(0, 0, 16, 32), whole, Color.White);
            // Half of this picture lies beyond the window's right side. That does no harm, as its
            // edge lands in column 32 + 10.
            painter.Picture(large, new(32, 0, 64, 32), whole, Color.White);
        });
        foreach (var from in (int[])[0, 32])
        {
            Assert.Equal(["#FFF", "#000"], [color(from + 9, 5), color(from + 11, 5)]);
            Assert.DoesNotContain(color(from + 10, 5), (string[])["#FFF", "#000"]);
        }
    }

    [GraphicsFact]
    public void A_frame_ends_after_it_was_shown()
    {
        var shown = new List<string>();
        World.System<Renderer>().Add(new Sign(() => shown.Add("painted")));
        async Task Watch()
        {
            // The bare name Frame would mean the painter inherited from the base class, hence the
            // namespace.
            await Engine.Frame.End();
            shown.Add(((GlGraphics)Window.Graphics).ReadScreen()[0].ToString());
        }
        // Watch runs up to its await right here, so it is waiting before the step begins. The step
        // has to complete it before it returns, or the next assertion fails.
        var watching = Watch();
        Window.Step(0.1f);
        Assert.True(watching.IsCompletedSuccessfully);
        // Were the wait over before the painting, "painted" would come second. The 255 is the red
        // of the first pixel, which the overlay painted white.
        Assert.Equal(["painted", "255"], shown);
    }

    private sealed class Sign(Action drawn) : IOverlay
    {
        public int Order => 0;

        public void Draw(Painter painter)
        {
            painter.Picture(Painter.White, new(0, 0, 64, 32), whole, Color.White);
            drawn();
        }
    }

    [GraphicsFact]
    public void Written_areas_of_a_texture_appear_and_all_survives_a_lost_context()
    {
        var texture = Flag();
        string[] Corners()
        {
            var color = Draw(painter =>
            {
                painter.BeginPass(null, 64, 32, Color.Black);
                painter.Picture(texture, new(0, 0, 64, 32), whole, Color.White);
            });
            return [color(1, 1), color(1, 30)];
        }
        Assert.Equal(["#F00", "#00F"], Corners());

        new byte[] { 0, 255, 0, 255 }.CopyTo(texture.Pixels!, 0);
        // Writing into Pixels changes memory alone; this call names the area, here the top left
        // pixel, that has to reach the graphics card.
        texture.Changed(0, 0, 1, 1);
        Assert.Equal(["#0F0", "#00F"], Corners());

        // The green pixel must come back as well, so textures are restored from their present
        // pixels and not from those they began with.
        Window.Recover();
        Assert.Equal(["#0F0", "#00F"], Corners());
    }
}
