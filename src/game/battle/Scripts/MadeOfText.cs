using System.Collections.Concurrent;

namespace K7.BattleSystem.Utility;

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
