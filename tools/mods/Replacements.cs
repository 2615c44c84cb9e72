using Texts;

namespace Mods;

/// <summary>Reads what a mod replaces as its author wrote it. What is wrong there the game would only say in its log.</summary>
/// <param name="source">The author's folder.</param>
/// <param name="game">The keys of the game's assets.</param>
/// <param name="content">The game's content as its authors have it.</param>
internal sealed class Replacements(string mod, string source, IReadOnlyCollection<string> game, string content)
{
    private readonly Problems problems = new();
    private readonly List<string> notes = [];

    /// <returns>What is no mistake, but may be a surprise.</returns>
    /// <exception cref="InvalidDataException">Has a line for each mistake.</exception>
    public IReadOnlyList<string> Check()
    {
        foreach (var file in new[] { source.Sub("Interface/overrides.txt"), source.Sub("Interface/_overrides.txt") }.Where(FileInfoExts.ExistsAsFile))
        {
            var lines = file.ReadAllLines();
            for (var i = 0; i < lines.Length; i++)
                Check(lines[i], new(file, i + 1));
        }
        if (problems.All.Count > 0)
            throw new InvalidDataException(string.Join('\n', problems.All));
        return notes;
    }

    private void Check(string line, Place place)
    {
        if (line.Split("//")[0] is var text && text.Trim().Length > 0 && !text.Contains('>'))
        {
            problems.Add(place, "there is no \">\" between what the mod has and what it replaces");
            return;
        }
        try
        {
            foreach (var pair in OverrideInfo.Parse(mod, [line]))
            {
                if (!source.Sub(pair.Short.Split('*')[0]).Exists())
                    problems.Add(place, $"the mod has no {pair.Short}");
                if (pair.BaseModName is { } other && !ModPathHelper.IsValidModName(other))
                    problems.Add(place, $"\"{other}\" is no name of a mod; what the game has begins with \":/\"");
                if (OverrideDict.IsKept(pair.BaseFull))
                    problems.Add(place, $"mods can't replace {pair.BaseFull}");
                NoteEmbedded(pair, place);
                NoteSizes(pair, place);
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

    /// <summary>The build writes what a template "uses" into it, so there is nothing left to replace there.</summary>
    private void NoteEmbedded(OverrideInfo pair, Place place)
    {
        if (pair.BaseModName is not null || !pair.BaseFull.EndsWithG(".prefab"))
            return;
        var use = "use: ~/" + pair.BaseFull["Assets/BuildSource/".Length..];
        var users = content.Sub("Assets").GetAllFiles().Where(file => file.Extension is ".prefab" or ".scene"
            && file.FullName.ReadAllLines().Any(line => line.Contains(use, StringComparison.Ordinal) && line.Split(use)[1] is "" or [' ' or ',' or '}', ..])).ToList();
        if (users.Count > 0)
            notes.Add($"{place}: note: {Path.GetFileName(pair.BaseFull)} stays as it is in {string.Join(", ", users.Select(file => file.Name))}, which embed it; replace those, too");
    }

    /// <summary>The game shows a picture of another size, but squeezed, or larger than the thing it is of.</summary>
    private void NoteSizes(OverrideInfo pair, Place place)
    {
        var (own, replaced) = (source.Sub(pair.Short), content.Sub(pair.BaseFull));
        var files = own[^1] != '*' ? [(own, replaced)]
            : own[..^1].ExistsAsFolder() ? own[..^1].GetAllFiles().Select(file => (file.FullName, replaced[..^1].Sub(Path.GetRelativePath(own[..^1], file.FullName))))
            : Enumerable.Empty<(string, string)>();
        foreach (var (picture, other) in files)
        {
            if (SizeOf(picture) is { } size && SizeOf(other) is { } right && size != right)
                notes.Add($"{place}: note: {Path.GetFileName(picture)} has {size} pixels, and what it replaces has {right}");
        }
    }

    private static string? SizeOf(string file) =>
        Path.GetExtension(file).ToLowerInvariant() is ".png" or ".jpg" && file.ExistsAsFile() && Texture.Decode(File.ReadAllBytes(file)) is var picture
            ? $"{picture.Width} x {picture.Height}" : null;
}
