using System.Text.Json;
using Engine;

namespace ContentBuild;

/// <summary>
/// Timelines of skills as a line of moments for each, by who plays them; docs/motion.md tells the words. The blows of a
/// figure's own clip decide how fast it runs.
/// </summary>
internal sealed class TimelineSheet(ContentSource source, Problems problems) : Sheet(source, problems)
{
    private const string Book = ContentSource.Home + "Figures/figures.asset", Clips = "~/Clips/";

    /// <summary>After a blow, the next motion begins so many seconds later.</summary>
    private const double AfterBlow = 0.06;

    /// <summary>Seconds in which one motion becomes the next.</summary>
    private const double Change = 0.05;

    /// <summary>The last pose is held while the body is given back.</summary>
    private const double Rest = 0.3;

    /// <summary>
    /// Clips by name, gathered over all roles; of two with the same name, the later one is kept.
    /// </summary>
    private readonly Dictionary<string, AnimationClip> used = [];

    protected override void Read(string folder, TextMap sheet)
    {
        // Without the figures no word for a motion can be understood, so the whole sheet is given
        // up; OpenBook has already reported why.
        if (OpenBook(sheet.Place) is not { } book)
            return;
        foreach (var (role, value) in sheet.Items)
        {
            if (!book.Names.Contains(role.Value))
            {
                Wrong(role.Place, $"nobody called {role.Value} is drawn{Hint.For(role.Value, book.Names)}");
                continue;
            }
            if (Draw(book, role) is not { } figure)
                continue;
            foreach (var (name, moments) in (value as TextMap)?.Items ?? [])
                Add($"{folder}{role.Value}/{name.Value}.playable", Timeline(figure, (moments as TextScalar)?.Value ?? "", moments.Place));
        }
        // Each motion that is used is a clip; one that has a file of its own keeps it.
        foreach (var (name, clip) in used)
        {
            var key = ContentSource.FullKey($"{Clips}{name}.anim");
            if (!Source.Has(key))
                Add(key, Map(sheet.Place, ("Length", Number(sheet.Place, clip.Length)), ("Loops", Text(sheet.Place, clip.Loops ? "true" : "false"))));
        }
    }

    private FigureDrawing? Draw(FigureBook book, TextScalar role)
    {
        try
        {
            // The exceptions listed below are taken as bad figure data. They cost only this role
            // its timelines, and the others are still read.
            return new(book, role.Value);
        }
        catch (Exception e) when (e is KeyNotFoundException or InvalidDataException or JsonException or InvalidOperationException or FormatException)
        {
            Wrong(role.Place, $"{role.Value} can't be drawn as Figures/characters.json tells: {e.Message}");
            return null;
        }
    }

    private TextMap Timeline(FigureDrawing figure, string moments, Place place)
    {
        var motions = new List<(AnimationClip Clip, double Start, double End, double Speed)>();
        var tracks = new List<TextValue>();
        var sounds = new List<TextValue>();
        // Makes the first motion with a blow start at 0, since AfterBlow is added again below.
        var before = -AfterBlow;
        foreach (var word in moments.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word.Split('@') is not [var what, var when] || when.Split('-') is not [var first, .. var rest] || !TryNumber(first, out var at))
            {
                Wrong(place, $"{word} should say what happens and when: attack@0.3");
                continue;
            }
            // During this loop tracks holds only effects, so its count numbers them 1, 2, 3.
            if (what.StartsWith("fx:", StringComparison.Ordinal))
                tracks.Add(Effect(what[3..], at, figure.Scale, tracks.Count + 1, place));
            else if (what.StartsWith("sound:", StringComparison.Ordinal))
                sounds.Add(Map(place, ("Clip", Text(place, $"~/{what[6..]}")), ("Start", Number(place, at))));
            else if (figure.Clip(what) is not { } clip)
                Wrong(place, $"{figure.Id} can't {what}");
            else if (rest is [var last] && TryNumber(last, out var end))
                motions.Add((clip, at, end, 1));
            else if (clip.Events.FindIndex(static moment => moment.Name is "hit" or "release") is var blow && blow < 0)
                Wrong(place, $"{what} has no blow; say how long it lasts: {what}@0-0.5");
            else
            {
                // A motion begins just after the blow before it, but at least 0.01 seconds before
                // its own, which keeps the divisor below above zero.
                var start = Math.Min(before + AfterBlow, at - 0.01);
                var speed = clip.Events[blow].Time / (at - start);
                motions.Add((clip, start, start + clip.Length / speed, speed));
                // Only a motion timed by its blow moves this on; one with a span of its own
                // doesn't.
                before = at;
            }
        }

        var body = new List<TextValue>();
        for (var i = 0; i < motions.Count; i++)
        {
            var (clip, start, end, speed) = motions[i];
            used[clip.Name] = clip;
            // Each motion lasts until the next begins, plus a short overlap to blend: if the next
            // starts at 0.36, this one ends at 0.41. Its own end counts only for the last, which
            // is held a little longer. The motions stay in the order written, so that must be
            // their order in time.
            end = i + 1 < motions.Count ? motions[i + 1].Start + Change : end + Rest;
            body.Add(Map(place, ("Clip", Text(place, $"{Clips}{clip.Name}.anim")), ("Start", Number(place, start)), ("Duration", Number(place, end - start)), ("Speed", Number(place, speed))));
        }
        // Body and sound join only now, after the effects have their numbers. A line without
        // motions or sounds gets no track for them.
        if (body.Count > 0)
            tracks.Insert(0, Track("AnimationTrack", "body", List(place, body), place));
        if (sounds.Count > 0)
            tracks.Add(Track("AudioTrack", "sound", List(place, sounds), place));
        return Map(place, ("Tracks", List(place, tracks)));
    }

    /// <summary>
    /// The effect is placed by the role, both as its source and as where it is found, and takes the
    /// figure's scale on all three axes.
    /// </summary>
    private static TextMap Effect(string name, double at, double size, int number, Place place) =>
        Track("MotionControlTrack", $"effect {number}", List(place, Map(place,
            ("prefabGameObject", Text(place, $"~/BattleEffects/{name}.prefab")),
            ("sourceGameObject", Text(place, "role")),
            ("locateGameObject", Text(place, "role")),
            ("searchHierarchy", Text(place, "true")),
            // A child's hands are lower than a giant's.
            ("scale", Numbers(place, size, size, size)),
            ("Start", Number(place, at)))), place);

    private static TextMap Track(string kind, string name, TextValue clips, Place place) =>
        Map(place, ("class", Text(place, kind)), ("Name", Text(place, name)), ("Clips", clips));

    private FigureBook? OpenBook(Place place)
    {
        // The order matters: the files below are taken by their index in this list.
        string[] parts = ["Skeleton", "Parts", "Characters", "Clips", "Creatures"];
        // Each part must be a plain text that names a file in the source. The cast and the read
        // below rely on this check.
        if (Source.TextOf(Book) is not TextMap book || !parts.All(part => book.Find(part) is TextScalar { Value: var key } && Source.Has(ContentSource.FullKey(key))))
        {
            Wrong(place, $"timelines need the figures of {Book}");
            return null;
        }
        var files = Array.ConvertAll(parts, part => new TextAsset(Source.Read(ContentSource.FullKey(((TextScalar)book.Find(part)!).Value))));
        return new() { Skeleton = files[0], Parts = files[1], Characters = files[2], Clips = files[3], Creatures = files[4] };
    }
}
