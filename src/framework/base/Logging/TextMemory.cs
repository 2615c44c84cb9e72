using System.Runtime.InteropServices;

namespace MLib;

/// <summary>
/// Remembers something about each text that came by. Texts with ids and times in them never end, so it forgets
/// everything when there are too many.
/// </summary>
internal sealed class TextMemory<T> where T : struct
{
    private const int Most = 1 << 13;

    public delegate TResult Change<TResult>(ref T known);

    private readonly Dictionary<string, T> texts = new(StringComparer.Ordinal);

    /// <param name="change">Gets the default value for a new text. Runs under the lock.</param>
    public TResult Update<TResult>(string text, Change<TResult> change)
    {
        lock (texts)
        {
            if (texts.Count >= Most && !texts.ContainsKey(text))
                texts.Clear();
            return change(ref CollectionsMarshal.GetValueRefOrAddDefault(texts, text, out _));
        }
    }
}
