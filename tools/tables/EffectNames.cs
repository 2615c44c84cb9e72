using Texts;

namespace Tables;

/// <summary>The effects that pieces of equipment get by chance are named in lists, which nothing else reads before a player has one.</summary>
internal static class EffectNames
{
    private const string Lists = "KeyValuesBean.yaml", Effects = "TriggerBean.yaml";

    /// <param name="changed">The folder with the game's rows, if these change or add some.</param>
    /// <exception cref="InvalidDataException">Has a line for each name that is no effect.</exception>
    public static void Check(string folder, string? changed = null)
    {
        var problems = new Texts.Problems();
        var effects = new[] { folder, changed }.OfType<string>().SelectMany(rows => Rows(rows, Effects, problems)).Select(row => Text(row, "key")?.Value).OfType<string>().ToHashSet();
        foreach (var row in Rows(folder, Lists, problems))
        {
            if (Text(row, "key")?.Value is not ("equip_main_0" or "equip_main_1" or "equip_main_2" or "equip_sub") || Text(row, "value") is not { } list)
                continue;
            foreach (var name in list.Value.Split('#').Where(name => !effects.Contains(name)))
                problems.Add(list.Place, $"there is no effect {name} in {Effects}{Hint.For(name, effects)}");
        }
        if (problems.All.Count > 0)
            throw new InvalidDataException(string.Join('\n', problems.All));
    }

    private static IEnumerable<TextMap> Rows(string folder, string name, Texts.Problems problems) =>
        Path.Combine(folder, name) is var file && File.Exists(file) && TextFile.Read(file, File.ReadAllText(file), problems) is TextList list ? list.Items.OfType<TextMap>() : [];

    private static TextScalar? Text(TextMap row, string member) => row.Find(member) as TextScalar;
}
