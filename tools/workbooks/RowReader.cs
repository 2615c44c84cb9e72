using System.Collections;
using System.ComponentModel.DataAnnotations;
using System.Globalization;
using System.Xml;
using Texts;

namespace KXFrameWork.ConfigTable.Rows;

/// <summary>Makes objects of what authors wrote, each member by its name in the class, and says what doesn't fit.</summary>
/// <param name="found">Gets the rows within rows that everybody finds by their keys, so that each key can be there only once.</param>
internal sealed class RowReader(Problems problems, HashSet<(Type, string)>? found = null)
{
    /// <param name="where">Names the object in problems.</param>
    /// <param name="row">Gets what is written; null for a new one.</param>
    public object? Record(Type type, TextValue written, string where, object? row = null)
    {
        if (written is not TextMap map)
        {
            problems.Add(written.Place, $"{where} takes a map of members");
            return null;
        }
        var members = XMLReflectionExt.GetXMLMembersCached(type).AllMembers.ToList();
        if (row is null)
        {
            row = Activator.CreateInstance(type)!;
            foreach (var member in members.Where(one => one.IsDefined(typeof(RequiredAttribute), inherit: false) && map.Find(one.Name) is null))
                problems.Add(written.Place, $"{where}.{member.Name} must be set");
        }
        foreach (var (name, value) in map.Items)
        {
            if (members.Find(one => one.Name == name.Value) is not { } member)
                problems.Add(name.Place, $"{where} has no member {name.Value}{Hint.For(name.Value, members.Select(static one => one.Name))}");
            else if (Value(member.GetFieldOrPropertyType(), value, $"{where}.{name.Value}") is { } content)
                member.SetFieldOrPropertyValue(row, content);
        }
        return row;
    }

    private object? Value(Type type, TextValue written, string where)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsArray || type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return List(type, written, where);
        if (Type.GetTypeCode(type) == TypeCode.Object)
        {
            var made = Record(type, written, where);
            if (made is not BaseBean row || !type.IsDefined(typeof(IndexedAttribute), inherit: false))
                return made;
            if (string.IsNullOrEmpty(row.PK))
                problems.Add(written.Place, $"{where} has no key");
            else if (found?.Add((type, row.PK)) == false)
                problems.Add(written.Place, $"{type.Name} “{row.PK}” stands here for the second time");
            return made;
        }
        if (written is TextScalar { IsNothing: true })
            problems.Add(written.Place, $"{where} is empty");
        else if (written is TextScalar { Value: var text } && Simple(type, text) is { } value)
            return value;
        else
            problems.Add(written.Place, $"{where} takes {Kind(type)}{(written is TextScalar scalar ? $", not \"{scalar.Value}\"" : "")}");
        return null;
    }

    private IList? List(Type type, TextValue written, string where)
    {
        if (written is not TextList { Items: var items })
        {
            problems.Add(written.Place, $"{where} takes a list");
            return null;
        }
        var element = type.GetElementType() ?? type.GetGenericArguments()[0];
        var values = Array.CreateInstance(element, items.Count);
        for (var i = 0; i < items.Count; i++)
            values.SetValue(Value(element, items[i], $"{where}[{i}]"), i);
        return type.IsArray ? values : (IList)Activator.CreateInstance(type, values)!;
    }

    private static object? Simple(Type type, string text)
    {
        try
        {
            return PlainValue.Read(type, text);
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentException or System.Xml.XmlException)
        {
            return null;
        }
    }

    private static string Kind(Type type) => type == typeof(string) ? "a text"
        : type == typeof(bool) ? "true or false"
        : type.IsEnum ? $"one of {string.Join(", ", Enum.GetNames(type))}"
        : type == typeof(float) || type == typeof(double) ? "a number"
        : "a whole number";
}

/// <summary>Texts, numbers and choices as authors write them, in workbooks and in lists alike. A comma is no part of a number.</summary>
internal static class PlainValue
{
    /// <exception cref="XmlException">The text has characters that nobody sees.</exception>
    /// <exception cref="FormatException">It is no such value; so is an <see cref="OverflowException"/> or <see cref="ArgumentException"/>.</exception>
    public static object Read(Type type, string text) =>
        type == typeof(string) ? XmlConvert.VerifyXmlChars(text)
        : type == typeof(int) ? XmlConvert.ToInt32(text)
        : type == typeof(float) ? XmlConvert.ToSingle(text)
        : type == typeof(double) ? XmlConvert.ToDouble(text)
        : type == typeof(bool) ? XmlConvert.ToBoolean(text)
        : type.IsEnum ? Enum.Parse(type, text)
        : Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
}
