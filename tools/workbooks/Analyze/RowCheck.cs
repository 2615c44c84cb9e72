using System.Reflection;
using System.Xml;
using KXFrameWork.ConfigTable;
using KXFrameWork.ConfigTable.Rows;

namespace KXFrameWork.XLS2XML.Analyze;

/// <summary>Finds out whether beans can become rows, and tells authors which cells to mend.</summary>
/// <param name="rowTypes">Which row type a bean is.</param>
public sealed class RowCheck(BeanNodeMap rowTypes)
{
    private const int mostProblems = 50;

    private readonly List<string> problems = [];
    private readonly HashSet<string> unknown = [];
    private readonly Dictionary<(Type, string), Bean> keys = [];

    /// <summary>Members that reg files name and row types don't have. They are left out when the rows are loaded.</summary>
    public IReadOnlyCollection<string> Unknown => unknown;

    /// <summary>What has to be mended, a line each; null if all is well.</summary>
    public string? Run(IEnumerable<Bean> beans)
    {
        foreach (var bean in beans)
        {
            if (!rowTypes.Has(bean.Name))
            {
                problems.Add($"没有叫 [{bean.Name}] 的行类型");
                break;
            }
            var type = rowTypes.Get(bean.Name);
            var row = (BaseBean)Activator.CreateInstance(type)!;
            Fill(row, bean);
            if (string.IsNullOrEmpty(row.PK))
                problems.Add($"{bean.Row.Describe()}：没有键");
            else
                CheckKey(row, bean);
            if (problems.Count == 0 && !row.KXFrameWork_IsHotFix && Refused(row) is { } reason)
                problems.Add($"{bean.Row.Describe()}：{reason}");
        }
        if (problems.Count == 0)
            return null;
        var more = problems.Count > mostProblems ? $"\n……还有{problems.Count - mostProblems}处" : "";
        return string.Join('\n', problems.Take(mostProblems)) + more;
    }

    private void Fill(object row, Bean bean)
    {
        var members = XMLReflectionExt.GetXMLMembersCached(row.GetType());
        foreach (var (name, text) in bean.Attributes)
        {
            if (text.Value is null)
                continue;
            if (!members.Attributes.TryGetValue(name, out var member))
                unknown.Add($"{bean.Name}.{name}");
            else if (Parse(member.GetFieldOrPropertyType(), text.Value, out var value) is { } wrong)
                problems.Add($"{bean.Row.Describe(text.Column)}：{wrong}");
            else
                member.SetFieldOrPropertyValue(row, value);
        }
        foreach (var (name, items) in bean.Collections)
            foreach (var item in items)
            {
                if (name is null ? members.Elements.TryGetValue(item.Name, out var member) : members.Arrays.TryGetValue(name, out member))
                {
                    var part = Activator.CreateInstance(ItemType(member))!;
                    Fill(part, item);
                    // Everybody finds these by their keys, whatever row they are in.
                    if (part is BaseBean { PK.Length: > 0 } keyed && ItemType(member).IsDefined(typeof(IndexedAttribute), inherit: false))
                        CheckKey(keyed, item);
                }
                else
                    unknown.Add($"{bean.Name}.{name ?? item.Name}");
            }
    }

    private void CheckKey(BaseBean row, Bean bean)
    {
        if (!keys.TryAdd((row.GetType(), row.PK), bean))
            problems.Add($"{bean.Row.Describe()}：键 [{row.PK}] 已经在{keys[(row.GetType(), row.PK)].Row.Describe()}");
    }

    /// <summary>What keeps a row from being used, though each of its values is right by itself.</summary>
    private static string? Refused(BaseBean row)
    {
        try
        {
            row.InitBind();
            return null;
        }
        catch (Exception e)
        {
            return $"这一行用不了：{e.Message}";
        }
    }

    private static Type ItemType(MemberInfo member)
    {
        var type = member.GetFieldOrPropertyType();
        return type.GetElementType() ?? type.GetGenericArguments().FirstOrDefault() ?? type;
    }

    /// <summary>Says what is wrong with a text, if anything is.</summary>
    private static string? Parse(Type type, string text, out object? value)
    {
        value = null;
        try
        {
            value = PlainValue.Read(type, text);
            return null;
        }
        catch (XmlException)
        {
            return "有看不见的字符";
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentException)
        {
            var wanted = type == typeof(bool) ? "true 或 false"
                : type == typeof(float) || type == typeof(double) ? "数"
                : type.IsEnum ? string.Join("、", Enum.GetNames(type))
                : "整数";
            return text.InVisible() ? $"空着，要填{wanted}" : $"“{text}”不是{wanted}";
        }
    }
}
