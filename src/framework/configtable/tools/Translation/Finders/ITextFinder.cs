namespace KXFrameWork.ConfigTable.Trans;

/// <summary>Knows which parts of a text are for people, and puts translations in their place.</summary>
public interface ITextFinder
{
    /// <param name="obj">The row that has the text, or what has it within a row.</param>
    /// <param name="arg">What the reg file says behind the finder's name.</param>
    /// <param name="dict">Translations by trimmed text.</param>
    /// <param name="transedTextCount">Grows with each part that is replaced.</param>
    /// <param name="newStr">Null when nothing is replaced.</param>
    /// <returns>The parts without a translation: trimmed, each once, in their order.</returns>
    string[]? DoWork(
        object obj, string? arg, string? str, Mini.IReadOnlyEasyDict<string, string>? dict, ref int transedTextCount, out string? newStr);
}
