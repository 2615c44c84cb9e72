using Engine;

namespace Preview.Demos;

/// <summary>All common templates, each over its name.</summary>
public sealed class Templates : Demo
{
    private const string Folder = "Assets/BuildSource/Prefabs/UI/Common/";
    private const float Gap = 20, Largest = 200;

    public override void Build(World world)
    {
        var canvas = Canvas.Create("canvas").Transform;
        var sheet = new SceneObject("sheet", canvas).Rect;
        (sheet.AnchorMin, sheet.AnchorMax, sheet.Pivot, sheet.Size) = (new(0, 1), new(0, 1), new(0, 1), new(1920, 1080));
        var (at, height) = (new Vector2(Gap, -Gap), 0f);
        foreach (var key in world.Assets.Open.SelectMany(bundle => bundle.Keys).Where(key => key.StartsWith(Folder, StringComparison.Ordinal)).Order())
        {
            var copy = world.Assets.Get<SceneObject>(key)!.Instantiate(sheet);
            var size = copy.Rect.Size;
            var scale = MathF.Min(1, Largest / MathF.Max(size.x, size.y));
            var room = new Vector2(MathF.Max(100, size.x * scale), size.y * scale + 30);
            if (at.x + room.x > 1920)
                (at, height) = (new(Gap, at.y - height - Gap), 0);

            Put(copy.Rect, at + new Vector2(room.x / 2, (30 - room.y) / 2), size);
            copy.Transform.LocalScale = Vector3.One * scale;
            var name = new SceneObject("name", sheet).Add<Label>();
            Put(name.Rect, at + new Vector2(room.x / 2, 12 - room.y), new(room.x, 20));
            (name.Text, name.Style) = (Path.GetFileNameWithoutExtension(key), new() { Size = 15, Color = Color.Parse("#9B2A1E"), Across = Align.Middle, Wrap = false });
            (at.x, height) = (at.x + room.x + Gap, MathF.Max(height, room.y));
        }
        sheet.LocalScale = Vector3.One * MathF.Min(1, 1080 / (height + Gap - at.y));
    }

    private static void Put(RectTransform it, Vector2 at, Vector2 size)
    {
        it.AnchorMin = it.AnchorMax = new(0, 1);
        (it.Pivot, it.Size, it.AnchoredPosition) = (new(0.5f, 0.5f), size, at);
    }
}
