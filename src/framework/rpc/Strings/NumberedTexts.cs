using System.Collections.Concurrent;

namespace KXFrameWork.Rpc;

/// <summary>The texts of one download, both ways. Texts and types that it lacks are reported once.</summary>
internal sealed class NumberedTexts
{
    private const int None = -1;

    private readonly Dictionary<int, string> texts;
    private readonly ConcurrentDictionary<string, int> numbers = new(StringComparer.Ordinal);
    private readonly ConcurrentDictionary<Type, int> numbersOfTypes = new();
    private readonly Func<string, int> reportMissing;
    private readonly Func<Type, int> findType;

    public NumberedTexts(Dictionary<int, string> texts, IKXLogger logger)
    {
        this.texts = texts;
        foreach (var (number, text) in texts)
        {
            if (!numbers.TryAdd(text, number))
                throw new ArgumentException("字符串[" + text + "]重复");
            MaxId = Math.Max(MaxId, number);
        }
        reportMissing = text =>
        {
            logger.Error("类型[" + text + "]不在字符串库中，请添加");
            return None;
        };
        findType = type => Find(type.ToString());
    }

    public int MaxId { get; } = None;

    public string? this[int number] => texts.GetValueOrDefault(number);

    /// <summary>-1 for a text that isn't there.</summary>
    public int Find(string text) => numbers.GetOrAdd(text, reportMissing);

    /// <inheritdoc cref="Find(string)"/>
    public int Find(Type type) => numbersOfTypes.GetOrAdd(type, findType);
}
