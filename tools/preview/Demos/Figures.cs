using System.Numerics;
using Engine;
using Vector3 = Engine.Vector3;

namespace Preview.Demos;

/// <summary>Everybody in the book of figures, each with the next of a few motions every two seconds.</summary>
public sealed class Figures : Demo
{
    private const int Columns = 9, Height = 190;
    private static readonly string[] clips = ["idle", "run", "attack", "cast", "hit", "death", "victory", "talk"];

    private readonly List<(FigureDrawing Figure, TextBlock Name)> all = [];
    private float next;

    public override void Build(World world)
    {
        var style = new TextStyle { Font = world.Assets.Get<Font>("Assets/BuildSource/Fonts/text.ttf"), Size = 17, Color = Color.Parse("#6B5237"), Across = Align.Middle };
        var book = world.Assets.Get<FigureBook>("Assets/BuildSource/Figures/figures.asset")!;
        foreach (var name in book.Names)
            all.Add((new(book, name), new() { Text = name, Style = style }));
    }

    public override void Paint(World world, Painter painter)
    {
        var isTime = world.Time.Now >= next;
        next += isTime ? 2 : 0;
        var scale = world.Screen.Height / 1080f;
        for (var i = 0; i < all.Count; i++)
        {
            var (figure, name) = all[i];
            if (isTime)
                _ = figure.Play(clips[(int)(next / 2 + i) % clips.Length]) ?? figure.Play("idle");
            figure.Advance(world.Time.Delta);
            var feet = new Vector3((i % Columns + 0.5f) * world.Screen.Width / Columns, world.Screen.Height - (i / Columns + 1) * (Height + 70) * scale, 0);
            painter.Matrix = Matrix4x4.CreateScale(scale * Height / FigureDrawing.Height) * Matrix4x4.CreateTranslation(feet);
            figure.Draw(painter);
            painter.Matrix = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(feet);
            name.Draw(painter);
        }
    }
}
