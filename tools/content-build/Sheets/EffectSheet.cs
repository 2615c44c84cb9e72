/*
 * Turns each entry of an effects sheet into the text of a prefab with one child per layer. Layer
 * first reads its words into local numbers and flags and works out the particle system only after
 * the last one, so apart from the picture, which comes first, their order matters only where two
 * set the same value. Mistakes are reported through Wrong and reading goes on, so that one run can
 * show several.
 */
namespace ContentBuild;

/// <summary>Effects as lists of layers; docs/motion.md tells the words. Each becomes a template of particle systems.</summary>
internal sealed class EffectSheet(ContentSource source, Problems problems) : Sheet(source, problems)
{
    /// <summary>Figures stand upright on the screen; seen from the tilted camera, heights in the world shrink.</summary>
    private const double Upright = 1.15;

    private static readonly string[]
        measures = ["size", "turn", "at", "move", "out", "over", "fall", "every", "loop"],
        looks = ["add", "fade", "late", "flat", "behind", "accent"];

    /// <summary>Just above the ground.</summary>
    private const double Ground = 0.02;

    protected override void Read(string folder, TextMap sheet)
    {
        foreach (var (name, value) in sheet.Items)
        {
            var parts = new List<(string, TextValue?)>();
            foreach (var item in value is TextList list ? list.Items : [value])
            {
                // Only a layer without words comes back as null. The number in a part's name
                // counts the layers accepted so far, so a rejected one leaves no gap.
                if (item is not TextScalar { Value: var words } || Layer(words.Split(' ', StringSplitOptions.RemoveEmptyEntries), item.Place) is not { } layer)
                    Wrong(item.Place, $"{name.Value}: a layer begins with its picture");
                else
                    parts.Add(($"/{parts.Count + 1} {words.Split(' ')[0]}", layer));
            }
            Add($"{folder}{name.Value}.prefab", Map(name.Place, parts));
        }
    }

    private TextMap? Layer(string[] words, Place place)
    {
        if (words is not [var picture, ..])
            return null;
        // A badge is a sign and not a particle system: its second word is its colour, and no
        // further words are read.
        if (picture.StartsWith("badge:", StringComparison.Ordinal))
            return Map(place, ("BuffSign", Map(place, ("Icon", Picture(picture[6..], "Signs", place)), ("Color", words.Length > 1 ? Text(place, words[1]) : null))));

        // Without a word for its time, a layer lasts from 0 to 1.
        double from = 0, to = 1, ahead = 0, up = 0, moveAhead = 0, moveUp = 0, every = 0, radius = 0, distance = 0, fall = 0;
        (double First, double Last) size = (1, 1), turn = default;
        var (count, spread, loops, color) = (1, 0, false, "#FFFFFF");
        var flags = words.Intersect(looks).ToHashSet();
        for (var i = 1; i < words.Length; i++)
        {
            var word = words[i];
            var next = i + 1 < words.Length ? words[i + 1] : "";
            if (flags.Contains(word) || word[0] == 'x' && int.TryParse(word[1..], out count))
                continue;
            // "#RRGGBB" or "#RRGGBBAA" is a colour. A word that begins with a digit is a time
            // span: "0.2-0.6" sets from to 0.2 and to to 0.6.
            if (word is ['#', ..] and { Length: 7 or 9 } && Engine.Color.TryParse(word, out _))
                color = word;
            else if (char.IsDigit(word[0]))
                (from, to) = Pair(word, '-');
            else
            {
                // The words from here on take the next one as their value, so it is skipped. If
                // there is none, next is empty and Pair reports it.
                i++;
                switch (word)
                {
                    case "loop": (loops, from, to) = (true, 0, Pair(next, '-').First); break;
                    case "size": size = Pair(next, '>'); break;
                    case "turn": turn = Pair(next, '>'); break;
                    case "at": (ahead, up) = Pair(next, ','); break;
                    case "move": (moveAhead, moveUp) = Pair(next, ','); break;
                    case "out": (distance, spread) = (Pair(next, ',').First, 180); break;
                    case "over": radius = Pair(next, ',').First; break;
                    case "fall": fall = Pair(next, ',').First; break;
                    case "every": every = Pair(next, ',').First; break;
                    default: Wrong(place, $"{word} is no word for a layer{Hint.For(word, [.. measures, .. looks])}"); break;
                }
            }
        }
        var isFlat = flags.Contains("flat");

        // Spreads the births evenly over the loop: "loop 2 x4" gives one each at 0, 0.5, 1 and
        // 1.5.
        if (loops && every == 0)
            every = to / count;
        // Not into the ground.
        if (spread > 0 && up < 0.5)
            spread = 85;
        // The last picture, born (count - 1) * every after the first, must still end at to. "0.2-1
        // x3 every 0.1" leaves each 0.6 seconds. In a loop each lives for the whole duration.
        var life = loops ? to : to - from - (count - 1) * every;
        // Life is a divisor below, so zero or less must not get past here.
        if (life <= 0)
        {
            Wrong(place, "this layer is over before its last picture appears");
            return Map(place);
        }
        // A fall begins that much higher and replaces the upward part of a move. It has to be
        // settled before the distance is computed.
        if (fall > 0)
            (up, moveUp) = (up + fall, -fall);
        // A move replaces the distance of "out": "move 3,4" covers 5.
        if (moveAhead != 0 || moveUp != 0)
            distance = Math.Sqrt(moveAhead * moveAhead + moveUp * moveUp);
        // Without "every" there is one burst of all pictures; otherwise there are count bursts of
        // one picture each.
        var births = every == 0 ? [(from, count)] : Enumerable.Range(0, count).Select(i => (from + i * every, 1));
        // Size holds the larger end and Sizes the fractions of it: "size 0.5>2" becomes Size 2
        // with Sizes 0.25 and 1.
        var most = Math.Max(size.First, size.Last);
        // The same colour with its alpha replaced by zero, so that fading out doesn't shift the
        // hue. "late" holds the full colour before it fades, and wins over "fade".
        var clear = $"{color[..7]}00";
        string[] colors = flags.Contains("late") ? [color, color, clear] : flags.Contains("fade") ? [color, clear] : [color];
        // Map drops the entries that are null, so a property that isn't needed is left out. The
        // angle is measured from straight up: moving only ahead gives 90 and falling gives 180,
        // while moving only up needs no turn.
        return Map(place,
            ("at", Numbers(place, 0, isFlat ? Ground : up * Upright, ahead)),
            ("turn", moveAhead != 0 || moveUp < 0 ? Numbers(place, Math.Atan2(moveAhead, moveUp) * 180 / Math.PI, 0, 0) : null),
            ("ParticleSystem", Map(place,
                ("Sprite", Picture(picture, "Fx", place)),
                ("Blend", flags.Contains("add") ? Text(place, "Add") : null),
                ("IsFlat", isFlat ? Text(place, "true") : null),
                ("Order", isFlat ? Number(place, 5) : null),
                // On the ground below the figures, behind them, or in front.
                ("Material", Map(place, ("Queue", Number(place, isFlat ? 2000 : flags.Contains("behind") ? 2500 : 3010)))),
                ("Duration", Number(place, to)),
                ("Loops", loops ? Text(place, "true") : null),
                // It clings to somebody.
                ("Follows", loops ? Text(place, "true") : null),
                ("Life", Number(place, life)),
                ("Size", Number(place, most)),
                ("Sizes", size.First != size.Last ? Numbers(place, size.First / most, size.Last / most) : null),
                ("Colors", List(place, colors.Select(one => new TextScalar(place, one, IsQuoted: true)))),
                ("Turn", turn.First != turn.Last && count > 1 ? Map(place, ("Min", Number(place, 0)), ("Max", Number(place, 360))) : Number(place, turn.First)),
                ("Spin", turn.First != turn.Last ? Number(place, (turn.Last - turn.First) / life) : null),
                ("Radius", radius > 0 ? Number(place, radius) : null),
                ("Speed", Number(place, distance / life)),
                ("Spread", Number(place, spread)),
                ("Bursts", List(place, births.Select(birth => Map(place, ("Time", Number(place, birth.Item1)), ("Count", Number(place, birth.Item2)))))))),
            ("AccentColor", flags.Contains("accent") ? Map(place) : null));

        (double First, double Last) Pair(string text, char between)
        {
            // The search begins at the second character, so a leading minus stays with its number:
            // "-1-2" split at '-' is -1 and 2. A single number stands for both: "size 2" is (2,
            // 2), and "at 1" is 1 ahead and 1 up.
            var at = text.Length > 1 ? text.IndexOf(between, 1) : -1;
            if (TryNumber(at < 0 ? text : text[..at], out var first) && TryNumber(at < 0 ? text : text[(at + 1)..], out var last))
                return (first, last);
            // The stand-by pair lets the rest of the layer be read.
            Wrong(place, $"{text} should be a number, or two with {between} between them");
            return (1, 1);
        }
    }

    private TextScalar Picture(string name, string folder, Place place)
    {
        // An "icon:" picture comes from the folder of signs, whatever folder the caller named.
        if (name.StartsWith("icon:", StringComparison.Ordinal))
            (name, folder) = (name[5..], "Signs");
        return Text(place, $"~/UIResource/{folder}/{name}.png");
    }
}
