/*
 * Parses XML text into a document and writes it as nested FlexBuffer maps. Convert owns the buffer
 * and finishes it once Add has gone through the root element and, by recursion, what lies below
 * it.
 */
using System.Runtime.CompilerServices;
using System.Xml;

namespace MLib.FlexBuffers;

public static class XmlToFlexBufferConverter
{
    /// <summary>Builds a map of each element: its name, its attributes, and its children if it has any.</summary>
    public static byte[] Convert(string xmlData)
    {
        var document = new XmlDocument();
        document.LoadXml(xmlData);
        var buffer = new FlexBuffer();
        Add(buffer, document.DocumentElement!);
        return buffer.Finish();
    }

    private static void Add(FlexBuffer buffer, XmlNode node)
    {
        // Add recurses once per level of nesting; this raises an exception that can be caught,
        // where a stack overflow would end the process.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        var map = buffer.StartVector();
        buffer.AddKey("tagName");
        buffer.Add(node.Name);
        foreach (XmlAttribute attribute in node.Attributes?.Cast<XmlAttribute>() ?? [])
        {
            buffer.AddKey(attribute.Name);
            buffer.Add(attribute.Value);
        }
        if (node.HasChildNodes)
        {
            buffer.AddKey("children");
            var children = buffer.StartVector();
            // Text and CDATA become plain strings and comments are dropped, so an element holding
            // only a comment still gets an empty list.
            foreach (XmlNode child in node.ChildNodes)
                if (child is XmlText or XmlCDataSection)
                    buffer.Add(child.Value!);
                else if (child is not XmlComment)
                    Add(buffer, child);
            // Strings and maps can stand side by side here, so the vector can't be typed.
            buffer.EndVector(children, typed: false, fix: false);
        }
        // Keys went in as they came, but a FlexBuffer map is searched by sorted keys.
        buffer.SortAndEndMap(map);
    }
}
