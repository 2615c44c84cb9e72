namespace K7.GameMap;

/// <summary>
/// Lua's patterns. Its own functions look for a match until they find one, and some patterns take them years; this one can be stopped.
/// </summary>
/// <param name="isOver">Asked now and then.</param>
internal ref struct TextPattern(ReadOnlySpan<byte> text, ReadOnlySpan<byte> pattern, Func<bool> isOver)
{
    public const int MostCaptures = 32;

    private const int None = -1, Open = -1, Position = -2, MostDepth = 200, StepsBetweenLooks = 1 << 16;

    private readonly ReadOnlySpan<byte> text = text, pattern = pattern;
    private readonly (int Start, int Length)[] captures = new (int, int)[MostCaptures];
    private int count, depth, steps;

    /// <summary>Where the captures begin, and their length; less than 0 for one that stands for its place.</summary>
    public readonly ReadOnlySpan<(int Start, int Length)> Captures => captures.AsSpan(0, count);

    /// <summary>The first match from a place on. Null when there is none.</summary>
    /// <param name="notTo">An end that doesn't count: that of the match before.</param>
    public (int Start, int End)? Find(int from, bool isAnchored, int notTo)
    {
        for (var start = from; start <= text.Length; start++)
        {
            count = depth = 0;
            var end = Match(start, 0);
            if (end != None && end != notTo)
                return (start, end);
            if (isAnchored)
                break;
        }
        return null;
    }

    /// <summary>The first place of a text that stands for itself.</summary>
    public (int Start, int End)? FindPlain(int from)
    {
        for (var start = from; start <= text.Length - pattern.Length; start++)
        {
            var next = pattern.IsEmpty ? 0 : text[start..].IndexOf(pattern[0]);
            if (next < 0)
                return null;
            start += next;
            Step(1 + pattern.Length / 16);
            if (text[start..].StartsWith(pattern))
                return (start, start + pattern.Length);
        }
        return null;
    }

    private int Match(int at, int rule)
    {
        if (++depth > MostDepth)
            throw new FormatException("pattern too complex");
        try
        {
            while (rule < pattern.Length)
            {
                Step(1);
                switch (pattern[rule])
                {
                    case (byte)'(':
                        return At(rule + 1) == ')' ? Capture(at, rule + 2, Position) : Capture(at, rule + 1, Open);
                    case (byte)')':
                        return EndCapture(at, rule + 1);
                    case (byte)'$' when rule + 1 == pattern.Length:
                        return at == text.Length ? at : None;
                    case (byte)'%' when At(rule + 1) == 'b':
                        if ((at = Balance(at, rule + 2)) == None)
                            return None;
                        rule += 4;
                        continue;
                    case (byte)'%' when At(rule + 1) == 'f':
                        rule += 2;
                        if (At(rule) != '[')
                            throw new FormatException("missing '[' after '%f' in pattern");
                        var set = rule;
                        rule = EndOfItem(rule);
                        if (Fits(at > 0 ? text[at - 1] : (byte)0, set, rule) || !Fits(at < text.Length ? text[at] : (byte)0, set, rule))
                            return None;
                        continue;
                    case (byte)'%' when At(rule + 1) is >= '0' and <= '9':
                        if ((at = Again(at, pattern[rule + 1] - '1')) == None)
                            return None;
                        rule += 2;
                        continue;
                }
                var end = EndOfItem(rule);
                Step((end - rule) / 16);
                var fits = at < text.Length && Fits(text[at], rule, end);
                switch (At(end))
                {
                    case '?':
                        if (fits && Match(at + 1, end + 1) is not None and var found)
                            return found;
                        rule = end + 1;
                        continue;
                    case '+':
                        return fits ? Most(at + 1, rule, end) : None;
                    case '*':
                        return Most(at, rule, end);
                    case '-':
                        return Least(at, rule, end);
                }
                if (!fits)
                    return None;
                at++;
                rule = end;
            }
            return at;
        }
        finally
        {
            depth--;
        }
    }

    private int Most(int at, int rule, int end)
    {
        var length = 0;
        for (; at + length < text.Length && Fits(text[at + length], rule, end); length++)
            Step(1);
        for (; length >= 0; length--)
            if (Match(at + length, end + 1) is not None and var found)
                return found;
        return None;
    }

    private int Least(int at, int rule, int end)
    {
        for (; ; at++)
        {
            if (Match(at, end + 1) is not None and var found)
                return found;
            if (at >= text.Length || !Fits(text[at], rule, end))
                return None;
        }
    }

    private int Capture(int at, int rule, int length)
    {
        if (count >= MostCaptures)
            throw new FormatException("too many captures");
        captures[count++] = (at, length);
        var end = Match(at, rule);
        if (end == None)
            count--;
        return end;
    }

    private int EndCapture(int at, int rule)
    {
        var last = count - 1;
        while (last >= 0 && captures[last].Length != Open)
            last--;
        if (last < 0)
            throw new FormatException("invalid pattern capture");
        captures[last].Length = at - captures[last].Start;
        var end = Match(at, rule);
        if (end == None)
            captures[last].Length = Open;
        return end;
    }

    /// <summary>What stands between two letters that open and close.</summary>
    private int Balance(int at, int rule)
    {
        if (rule + 1 >= pattern.Length)
            throw new FormatException("missing arguments to '%b'");
        if (at >= text.Length || text[at] != pattern[rule])
            return None;
        var open = 1;
        while (++at < text.Length)
        {
            Step(1);
            if (text[at] == pattern[rule + 1])
            {
                if (--open == 0)
                    return at + 1;
            }
            else if (text[at] == pattern[rule])
            {
                open++;
            }
        }
        return None;
    }

    private int Again(int at, int capture)
    {
        if (capture < 0 || capture >= count || captures[capture].Length == Open)
            throw new FormatException($"invalid capture index %{capture + 1}");
        var (start, length) = captures[capture];
        length = Math.Max(0, length);
        Step(1 + length / 16);
        return text[at..].StartsWith(text.Slice(start, length)) ? at + length : None;
    }

    private readonly int At(int rule) => rule < pattern.Length ? pattern[rule] : None;

    private readonly int EndOfItem(int rule)
    {
        var first = pattern[rule++];
        if (first == '%')
            return rule < pattern.Length ? rule + 1 : throw new FormatException("malformed pattern (ends with '%')");
        if (first != '[')
            return rule;
        if (At(rule) == '^')
            rule++;
        // A bracket that comes first is a letter.
        do
        {
            if (rule >= pattern.Length)
                throw new FormatException("malformed pattern (missing ']')");
            rule += pattern[rule] == '%' ? 2 : 1;
        }
        while (At(rule) != ']');
        return rule + 1;
    }

    private bool Fits(byte letter, int rule, int end) => pattern[rule] switch
    {
        (byte)'.' => true,
        (byte)'%' => IsOf(letter, pattern[rule + 1]),
        (byte)'[' => IsIn(letter, rule + 1, end - 1),
        var wanted => wanted == letter,
    };

    private bool IsIn(byte letter, int rule, int end)
    {
        Step((end - rule) / 16);
        var isWanted = pattern[rule] != '^';
        if (!isWanted)
            rule++;
        for (; rule < end; rule++)
        {
            if (pattern[rule] == '%')
            {
                if (IsOf(letter, pattern[++rule]))
                    return isWanted;
            }
            else if (rule + 2 < end && pattern[rule + 1] == '-')
            {
                if (pattern[rule] <= letter && letter <= pattern[rule + 2])
                    return isWanted;
                rule += 2;
            }
            else if (pattern[rule] == letter)
            {
                return isWanted;
            }
        }
        return !isWanted;
    }

    private static bool IsOf(byte letter, byte kind)
    {
        var c = (char)letter;
        var isOf = char.ToLowerInvariant((char)kind) switch
        {
            'a' => char.IsAsciiLetter(c),
            'c' => letter is < 32 or 127,
            'd' => char.IsAsciiDigit(c),
            'g' => letter is > 32 and < 127,
            'l' => char.IsAsciiLetterLower(c),
            'p' => letter is > 32 and < 127 && !char.IsAsciiLetterOrDigit(c),
            's' => letter is 32 or (>= 9 and <= 13),
            'u' => char.IsAsciiLetterUpper(c),
            'w' => char.IsAsciiLetterOrDigit(c),
            'x' => char.IsAsciiHexDigit(c),
            _ => (bool?)null,
        };
        return isOf is { } known ? known != char.IsAsciiLetterUpper((char)kind) : kind == letter;
    }

    private void Step(int size)
    {
        steps += size;
        if (steps < StepsBetweenLooks)
            return;
        steps = 0;
        if (isOver())
            throw new TimeoutException(ScriptClock.Over);
    }
}
