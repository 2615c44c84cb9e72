using Engine;

namespace ContentBuild;

/// <summary>
/// The words that place an object. On a canvas they are those of a drawing: distances from the parent's sides, a size, a way
/// from its middle; anchors follow from what was given.
/// </summary>
internal static class Placement
{
    private static readonly string[] sides = ["left", "top", "right", "bottom"];
    private static readonly string[] onCanvas = [.. sides, "size", "width", "height", "anchor", "pivot"];

    public static IReadOnlyList<string> Words { get; } = ["active", "static", "tag", "layer", "at", "turn", "scale", "fill", .. onCanvas];

    /// <summary>
    /// Takes over the words of a new layer, and drops what they contradict: a template that fills its parent may be given a
    /// size, or another side.
    /// </summary>
    public static void Merge(Dictionary<string, TextValue> words, TextMap by)
    {
        // The same distance from all sides, or one for each.
        var fill = by.Find("fill");
        var given = by.Items.Where(item => Words.Contains(item.Key.Value) && item.Key.Value != "fill").ToDictionary(item => item.Key.Value, item => item.Value);
        for (var i = 0; fill is not null && i < sides.Length; i++)
            given.TryAdd(sides[i], fill is TextList { Items.Count: 4 } list ? list.Items[i] : fill);

        Settle("left", "right", "width");
        Settle("top", "bottom", "height");
        if (given.ContainsKey("size"))
            Drop("width", "height");
        foreach (var (word, value) in given)
            words[word] = value;

        void Settle(string low, string high, string length)
        {
            var isPlaced = given.ContainsKey(low) || given.ContainsKey(high) || given.ContainsKey("anchor");
            var isSized = given.ContainsKey("size") || given.ContainsKey(length);
            if (isPlaced || isSized && words.ContainsKey(low) && words.ContainsKey(high))
                Drop(low, high);
        }

        void Drop(string one, string other)
        {
            words.Remove(one);
            words.Remove(other);
        }
    }

    /// <summary>Whether an object has to be a rectangle even if its parent is none.</summary>
    public static bool IsRectangle(Part part) => onCanvas.Any(part.Words.ContainsKey) || part.Get(typeof(CanvasComponent)) is not null;

    public static PackedObject Of(Part part, bool isRectangle, Problems problems)
    {
        var turn = Read("turn", 1, 3) ?? [0, 0, 0];
        var scale = Read("scale", 1, 3) ?? [1];
        var at = Read("at", 2, 3) ?? [0, 0];
        var packed = new PackedObject
        {
            Parent = part.Parent?.Index ?? -1,
            Name = part.Name,
            Tag = Text("tag"),
            Layer = Text("layer"),
            Active = Is("active", true),
            IsStatic = Is("static", false),
            Position = new(at[0], at[1], at.Length == 3 ? at[2] : 0),
            Rotation = Quaternion.FromEuler(turn.Length == 3 ? new(turn[0], turn[1], turn[2]) : isRectangle ? new(0, 0, turn[0]) : new(0, turn[0], 0)),
            Scale = scale.Length == 3 ? new(scale[0], scale[1], scale[2]) : Vector3.One * scale[0],
        };
        if (isRectangle)
            Shape(packed);
        return packed;

        void Shape(PackedObject packed)
        {
            packed.IsRectangle = true;
            var pivot = Read("pivot", 2) ?? [Held("left", "right"), Held("bottom", "top")];
            var size = Read("size", 1, 2);
            var anchor = Read("anchor", 2, 4) ?? [0.5f, 0.5f];
            var x = Axis(Read("left", 1)?[0], Read("right", 1)?[0], Read("width", 1)?[0] ?? size?[0], pivot[0], anchor[0], anchor[^2]);
            var y = Axis(Read("bottom", 1)?[0], Read("top", 1)?[0], Read("height", 1)?[0] ?? size?[^1], pivot[1], anchor[1], anchor[^1]);
            packed.Pivot = new(pivot[0], pivot[1]);
            packed.AnchorMin = new(x.Min, y.Min);
            packed.AnchorMax = new(x.Max, y.Max);
            packed.SizeDelta = new(x.Size, y.Size);
            packed.Position += new Vector3(x.At, y.At);
        }

        // What hangs on one side grows away from it.
        float Held(string low, string high) => (part.Words.ContainsKey(low) || part.Words.ContainsKey("fill"), part.Words.ContainsKey(high) || part.Words.ContainsKey("fill")) switch
        {
            (true, false) => 0,
            (false, true) => 1,
            _ => 0.5f,
        };

        bool Is(string name, bool usually)
        {
            var word = part.Words.GetValueOrDefault(name);
            var truth = word is null ? usually : (word as TextScalar)?.Truth;
            if (truth is null)
                problems.Add(word!.Place, $"{name} is true or false");
            return truth ?? usually;
        }

        string Text(string word) => part.Words.GetValueOrDefault(word) is TextScalar text ? text.Value : "";

        float[]? Read(string word, params int[] counts)
        {
            if (part.Words.GetValueOrDefault(word) is not { } value)
                return null;
            if (Numbers.Of(value) is { } numbers && counts.Contains(numbers.Length))
                return numbers;
            problems.Add(value.Place, $"{word} takes {string.Join(" or ", counts)} number{(counts[^1] > 1 ? "s" : "")}");
            return null;
        }
    }

    /// <summary>Anchors, size and place along one axis, from the distances to its lower and upper side.</summary>
    private static (float Min, float Max, float Size, float At) Axis(float? low, float? high, float? length, float pivot, float min, float max)
    {
        if (low is { } a && high is { } b)
            return (0, 1, -a - b, a * (1 - pivot) - b * pivot);
        // What is stretched between its anchors is no larger than that, everything else begins as a square.
        var size = length ?? (low is null && high is null && min != max ? 0 : 100);
        return low is not null ? (0, 0, size, low.Value + size * pivot)
            : high is not null ? (1, 1, size, -high.Value - size * (1 - pivot))
            : (min, max, size, 0);
    }
}
