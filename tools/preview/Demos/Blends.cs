using Engine;

namespace Preview.Demos;

/// <summary>Turning squares, blended and clipped.</summary>
public sealed class Blends : Demo
{
    public override void Paint(World world, Painter painter)
    {
        var time = (float)world.Time.Now;
        painter.Clip = new(100, 100, world.Screen.Width - 200, world.Screen.Height - 200);
        for (var i = 0; i < 24; i++)
        {
            painter.Blend = i % 2 == 0 ? Blend.Alpha : Blend.Add;
            var (sin, cos) = MathF.SinCos(time * 0.3f + i * 0.26f);
            Vector3 across = new(cos * 200, sin * 200), down = new(sin * 200, -cos * 200);
            var middle = new Vector3(world.Screen.Width / 2f + cos * 300, world.Screen.Height / 2f + sin * 300);
            painter.Quad(Painter.White, middle - (across + down) * 0.5f, across, down, new(0, 0, 1, 1), new(i / 24f, 0.4f, 1 - i / 24f, 0.5f));
        }
    }
}
