using System.Collections.Concurrent;
using System.Text;

namespace K7.BattleSystem.Utility;

/// <summary>A text with runtime variables, "[%hp%]" or "[%target->buff_lv:晕眩%]", taken apart once.</summary>
internal sealed class ScriptText
{
    private static readonly MadeOfText<ScriptText> known = new(50_000, static text => new(text));

    private readonly List<Piece> pieces = [];

    private ScriptText(string text)
    {
        var done = 0;
        for (var at = text.IndexOf('['); at >= 0; at = text.IndexOf('[', at + 1))
        {
            var length = BattleConvertor.RuntimeVariableLength(text.AsSpan(at));
            if (length == 0)
                continue;
            if (at > done)
                pieces.Add(new(text[done..at], null, null, null));
            pieces.Add(Variable(text.Substring(at, length)));
            done = at + length;
            at = done - 1;
        }
        if (done < text.Length)
            pieces.Add(new(text[done..], null, null, null));
    }

    public static ScriptText Of(string text) => known[text];

    public string Fill(ref RuntimeScope scope)
    {
        if (pieces is [var only])
            return only.Fill(ref scope);
        var text = new StringBuilder();
        foreach (var piece in pieces)
            text.Append(piece.Fill(ref scope));
        return text.ToString();
    }

    private static Piece Variable(string whole)
    {
        var name = whole[2..^2];
        string? selector = null;
        if (name.IndexOf("->", StringComparison.Ordinal) is var arrow and >= 0)
            (selector, name) = (name[..arrow], name[(arrow + 2)..]);
        // Only what begins with a known word has an argument; it may hold further colons.
        var colon = name.IndexOf(':');
        return colon < 0
            ? new(whole, selector, RuntimeVariables.Plain.GetValueOrDefault(name), null)
            : new(whole, selector, RuntimeVariables.WithArgument.GetValueOrDefault(name[..colon]), name[(colon + 1)..].Split(':')[0]);
    }

    /// <summary>What can't be read stays as it stands.</summary>
    private sealed record Piece(string Text, string? Selector, RuntimeVariables.Read? Read, string? Argument)
    {
        public string Fill(ref RuntimeScope scope)
        {
            if (Read is null)
                return Text;
            scope.Subject = Selector is null
                ? scope.Caster
                : BattleConvertor.GetRoleInstance(scope.Battle, scope.Caster, scope.Target, scope.Source as BattleBuffInstance, Selector);
            return Read(ref scope, Argument ?? "") is { Length: > 0 } value ? value : Text;
        }
    }
}

/// <summary>
/// Keeps what was made of texts. Scripts fill numbers into their texts, so there is no end to them: when there are too many, all are
/// forgotten.
/// </summary>
internal sealed class MadeOfText<T>(int most, Func<string, T> make)
{
    private readonly ConcurrentDictionary<string, T> known = [];

    public T this[string text]
    {
        get
        {
            if (known.TryGetValue(text, out var made))
                return made;
            if (known.Count > most)
                known.Clear();
            return known[text] = make(text);
        }
    }
}
