using System.Numerics;
using Engine;
using Vector3 = Engine.Vector3;

namespace Preview.Demos;

/// <summary>
/// Everybody in the book of figures, in a row with all that he can do. It takes a large picture:
/// <c>Clips --png clips.png --size 3000x4200 --seconds 0.4</c>
/// </summary>
public sealed class Clips : Demo
{
    private static readonly string[] clips =
    [
        "idle", "run", "walk", "sneak", "talk", "attack", "cast", "ultimate", "hit", "stun", "death", "victory",
        "slash", "thrust", "smash", "palm", "shoot", "shootNear", "throw", "strum", "strumLong", "heave", "pound",
        "sit", "sitTalk", "sitDoze", "sitStrum", "doze",
    ];

    private readonly List<(FigureDrawing Figure, int Row, int Column)> all = [];
    private int rows;

    public override void Build(World world)
    {
        var book = world.Assets.Get<FigureBook>("Assets/BuildSource/Figures/figures.asset")!;
        foreach (var name in book.Names)
        {
            for (var column = 0; column < clips.Length; column++)
            {
                var figure = new FigureDrawing(book, name);
                if (figure.Play(clips[column]) is not null)
                    all.Add((figure, rows, column));
            }
            rows++;
        }
    }

    public override void Paint(World world, Painter painter)
    {
        float width = world.Screen.Width / (float)clips.Length, height = world.Screen.Height / (float)rows;
        foreach (var (figure, row, column) in all)
        {
            figure.Advance(world.Time.Delta);
            var feet = new Vector3((column + 0.5f) * width, world.Screen.Height - (row + 0.95f) * height, 0);
            painter.Matrix = Matrix4x4.CreateScale(height * 0.6f / FigureDrawing.Height) * Matrix4x4.CreateTranslation(feet);
            figure.Draw(painter);
        }
    }
}
