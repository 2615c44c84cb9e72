using System.Globalization;
using System.Reflection;
using System.Text;
using static KXFrameWork.ConfigTable.Editor.Trans.Impl.Utils;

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

/// <summary>Finders by name.</summary>
public class TextFinderTeam
{
    private readonly Dictionary<string, ITextFinder> _finders = [];

    public void RegisterTextFinder(string key, ITextFinder finder) => _finders[key] = finder;

    /// <param name="keyORname">Of a registered finder, or of a class that is one.</param>
    /// <param name="assembly">Where to look for the class; null for all that the program knows by name.</param>
    public ITextFinder GetTextFinder(string keyORname, Assembly? assembly)
    {
        if (_finders.TryGetValue(keyORname, out var finder))
            return finder;
        var type = assembly is null ? DorrinContext.Default.LoadType(keyORname) : assembly.GetType(keyORname);
        if (type is null || !type.IsAssignableTo(typeof(ITextFinder)) || Activator.CreateInstance(type) is not ITextFinder made)
            throw new KeyNotFoundException("程序或者REG文件书写错误：无法生成有效的TextFinder[{0}] 。".f0(keyORname));
        return _finders[keyORname] = made;
    }
}

/// <summary>
/// Translates the whole text, or the blocks between the character that the argument begins with: "|" for all of them, "|0,2"
/// for the first and the third.
/// </summary>
public class DefaultTextFinder : ITextFinder
{
    /// <summary>Numbers, signs and western letters are the same in all languages.</summary>
    public static bool NoNeedToTranslate(string trimmedNotNull) => !trimmedNotNull.AsSpan().ContainsAnyExceptInRange('\0', '\u00FF');

    public virtual string[]? DoWork(
        object obj, string? arg, string? str, Mini.IReadOnlyEasyDict<string, string>? dict, ref int transedTextCount, out string? newStr)
    {
        newStr = null;
        if (str.InVisible())
            return null;
        if (!string.IsNullOrEmpty(arg))
            return DoWorkInner(str, arg[0], dict, ref transedTextCount, out newStr, ReadIndexes(arg));
        return DoWorkInner(str, dict, ref transedTextCount, out newStr, [new(0, str.Length)]);
    }

    /// <param name="indexes">Which blocks, from 0; none for all.</param>
    protected static string[]? DoWorkInner(
        string? str, char split, Mini.IReadOnlyEasyDict<string, string>? dict, ref int transedTextCount, out string? newStr, List<int> indexes)
    {
        newStr = null;
        return str.InVisible()
            ? null
            : DoWorkInner(str, dict, ref transedTextCount, out newStr,
                [.. str.SplitEx(split, ignoreEmpty: false).Where((_, i) => indexes.Count == 0 || indexes.Contains(i))]);
    }

    /// <summary>For a text that is a table.</summary>
    /// <param name="textCols">The columns to translate, from 0.</param>
    protected static string[]? DoWorkInner(
        string str, Mini.IReadOnlyEasyDict<string, string>? dict, ref int transedTextCount, out string? newStr,
        char rowSplitTag, char colSplitTag, int[] textCols)
    {
        List<SubStringIndex> blocks = [];
        var width = -1;
        foreach (var row in str.SplitEx(rowSplitTag, ignoreEmpty: false))
        {
            List<SubStringIndex> cells = row.Length == 0 ? [new(0, 0)] : row.Take(str).SplitEx(colSplitTag, ignoreEmpty: false);
            if (width >= 0 && cells.Count != width)
                throw new ParamSplitException("策划BUG：字符串每行的列数不同：" + str);
            width = cells.Count;
            blocks.AddRange(textCols.Order().Select(column => cells[column] with { StartIndex = row.StartIndex + cells[column].StartIndex }));
        }
        return DoWorkInner(str, dict, ref transedTextCount, out newStr, [.. blocks]);
    }

    /// <param name="subs">In their order, none over another.</param>
    protected static string[]? DoWorkInner(
        string str, Mini.IReadOnlyEasyDict<string, string>? dict, ref int transedTextCount, out string? newStr, SubStringIndex[]? subs)
    {
        newStr = null;
        if (subs is not { Length: > 0 })
            return null;
        var (changed, end) = (false, 0);
        var text = new StringBuilder();
        List<string> task = [];
        foreach (var sub in subs)
        {
            text.Append(str, end, sub.StartIndex - end);
            ProcessOneBlock(sub.Take(str), dict, ref transedTextCount, ref changed, text, task);
            end = sub.EndIndex;
        }
        if (changed)
            newStr = text.Append(str, end, str.Length - end).ToString();
        return UniformG(task);
    }

    /// <summary>Appends the block as it shall be, and notes it when nobody has translated it. White space around it stays.</summary>
    protected static void ProcessOneBlock(
        string block, Mini.IReadOnlyEasyDict<string, string>? dict, ref int transedTextCount, ref bool changed, StringBuilder sb, List<string> task)
    {
        var trimmed = block.Trim();
        if (!NoNeedToTranslate(trimmed))
        {
            if (dict.SafeTryGetValue(trimmed, out var translation))
            {
                block = block.Replace(trimmed, translation, StringComparison.Ordinal);
                transedTextCount++;
                changed = true;
            }
            else
                task.Add(trimmed);
        }
        sb.Append(block);
    }

    /// <summary>The places of all parts but the omitted ones.</summary>
    /// <param name="minCount">Fewer parts are a mistake; -1 for any number.</param>
    protected static List<int> PrepareIndexes(char split, string str, int minCount, params ReadOnlySpan<int> omitted)
    {
        var count = str.AsSpan().Count(split) + 1;
        if (count < minCount)
            throw new ParamSplitException("EXCEL文件编写错误 {0} ：参数个数不足{1}个。".f(str, minCount));
        List<int> indexes = [.. Enumerable.Range(0, count)];
        foreach (var one in omitted)
            indexes.Remove(one);
        return indexes;
    }

    protected static T CheckParams<T>(object? obj) => (T)(obj ?? throw new ArgumentNullException(nameof(obj), "obj是null"));

    private static List<int> ReadIndexes(string arg)
    {
        try
        {
            return [.. arg[1..].Split(',').Where(static part => part.Visible()).Select(static part => int.Parse(part, CultureInfo.InvariantCulture))];
        }
        catch (FormatException)
        {
            KXUtils.LogError("arg参数不合规范 {0}。", arg);
            throw;
        }
    }
}

/// <summary>A text doesn't have the parts that its finder expects.</summary>
public sealed class ParamSplitException(string message) : Exception(message);
