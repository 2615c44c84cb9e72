using System.Globalization;
using System.Xml;

namespace KXFrameWork.ConfigTable.Rows;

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
