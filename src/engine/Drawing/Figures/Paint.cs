namespace Engine;

/// <summary>The colours of figures have names, which each character mixes in its own way. Drawing uses their numbers.</summary>
internal static class Paint
{
    private static readonly Dictionary<string, int> numbers = [];

    public static readonly int
        Line = Of("line"), Fold = Of("fold"), Skin = Of("skin"), Skin2 = Of("skin2"), Hair = Of("hair"), HairHighlight = Of("hairHi"),
        Top = Of("top"), Top2 = Of("top2"), Robe = Of("robe"), Robe2 = Of("robe2"), RobeFar = Of("robeFar"), Cape = Of("cape"), Cape2 = Of("cape2"),
        Sleeve = Of("sleeve"), Sleeve2 = Of("sleeve2"), SleeveFar = Of("sleeveFar"), Bracer = Of("bracer"), BracerFar = Of("bracerFar"),
        Trousers = Of("trousers"), Trousers2 = Of("trousers2"), TrousersFar = Of("trousersFar"), BootFar = Of("bootFar"),
        Trim = Of("trim"), TrimFar = Of("trimFar"), Inner = Of("inner"), Belt = Of("belt"), Accent = Of("accent"), Accent2 = Of("accent2"),
        Wood = Of("wood"), String = Of("string");

    /// <summary>The number of a name or of a plain "#RRGGBB"; -1 for none.</summary>
    public static int Of(string? name)
    {
        if (name is null)
            return -1;
        lock (numbers)
        {
            if (!numbers.TryGetValue(name, out var number))
                numbers.Add(name, number = numbers.Count);
            return number;
        }
    }

    /// <summary>A colour for each number; the later list wins.</summary>
    public static Color[] Mix(params ReadOnlySpan<Dictionary<string, string>> lists)
    {
        lock (numbers)
        {
            var colors = new Color[numbers.Count];
            foreach (var (name, number) in numbers)
            {
                if (name.StartsWith('#'))
                    colors[number] = Color.Parse(name);
                foreach (var list in lists)
                {
                    if (list.TryGetValue(name, out var color))
                        colors[number] = Color.Parse(color);
                }
            }
            return colors;
        }
    }
}
