using Texts;

namespace Mods;

/// <summary>Reads what a mod replaces as its author wrote it. What is wrong there the game would only say in its log.</summary>
/// <param name="source">The author's folder.</param>
/// <param name="game">The keys of the game's assets.</param>
internal sealed class Replacements(string mod, string source, IReadOnlyCollection<string> game)
{
    private readonly Problems problems = new();

    /// <exception cref="InvalidDataException">Has a line for each mistake.</exception>
    public void Check()
    {
        foreach (var file in new[] { source.Sub("Interface/overrides.txt"), source.Sub("Interface/_overrides.txt") }.Where(FileInfoExts.ExistsAsFile))
        {
            var lines = file.ReadAllLines();
            for (var i = 0; i < lines.Length; i++)
                Check(lines[i], new(file, i + 1));
        }
        if (problems.All.Count > 0)
            throw new InvalidDataException(string.Join('\n', problems.All));
    }

    private void Check(string line, Place place)
    {
        try
        {
            foreach (var pair in OverrideInfo.Parse(mod, [line]))
            {
                if (!source.Sub(pair.Short.Split('*')[0]).Exists())
                    problems.Add(place, $"the mod has no {pair.Short}");
                // Those of other mods aren't known here.
                var key = pair.BaseFull.Split('*')[0];
                if (pair.BaseModName is null && !game.Any(key == pair.BaseFull ? key.Equals : one => one.StartsWithG(key)))
                    problems.Add(place, $"the game has no {key}{Hint.For(key, game)}");
            }
        }
        catch (OverrideFormatException e)
        {
            problems.Add(place, e.Reason);
        }
    }
}
