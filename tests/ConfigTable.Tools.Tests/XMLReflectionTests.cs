/*
 * Checks how XMLReflectionExt finds the members of a class by their XML names, and how it collects
 * the XML types of an assembly. The nested classes are the samples for both.
 */
using System.Xml.Serialization;
using KXFrameWork.ConfigTable;

namespace ConfigTable.Tools.Tests.Xml;

public sealed class XMLReflectionTests
{
    [XmlType("area")]
    public sealed class Area
    {
        [XmlAttribute] public string? id;
        /// <summary>
        /// Its XML names replace the member's own, so a lookup of "Name" finds nothing.
        /// </summary>
        [XmlAttribute("title"), XmlElement("other")] public string? Name { get; set; }
        [XmlElement("floor")] public Floor[]? Floors;
        [XmlArray("vars"), XmlArrayItem("var")] public List<Var>? Vars;
        [XmlIgnore] public int Count;
    }

    public sealed class Floor
    {
        [XmlAttribute] public int level;
        [XmlElement] public Area? Up;
    }

    public sealed class Var;

    public sealed class Twice
    {
        [XmlAttribute("a")] public int A;
        /// <summary>
        /// Shares its attribute name with A, which makes building the member table throw.
        /// </summary>
        [XmlAttribute("a")] public int B;
    }

    /// <summary>
    /// An array with a wrapper needs both names: "vars" with "var" finds Vars, while "var" alone
    /// finds nothing.
    /// </summary>
    [Theory]
    [InlineData("id", null, "id")]
    [InlineData("Name", null, null)]
    [InlineData(null, "floor", "Floors")]
    [InlineData("vars", "var", "Vars")]
    [InlineData(null, "var", null)]
    [InlineData(null, null, null)]
    public void Members_are_found_as_reg_files_name_them(string? name, string? subBean, string? expected)
    {
        Assert.Equal(expected is not null, XMLReflectionExt.GetXMLMembersCached(typeof(Area)).TryGetValue(name, subBean, out var member));
        Assert.Equal(expected, member?.Name);
    }

    [Fact]
    public void A_class_leads_to_all_that_are_in_it()
    {
        Assert.Equal(["id", "Name", "Floors", "Vars"], XMLReflectionExt.GetXMLMembersCached(typeof(Area)).AllMembers.Select(static one => one.Name));
        // Twice passes this filter too, yet is not in the result. Area carries XmlType, and Floor
        // and Var are the types of its members. Floor leads back to Area, which is still listed
        // once.
        var types = XMLReflectionExt.GetAllXMLTypes(typeof(Area).Assembly, static type => type.DeclaringType == typeof(XMLReflectionTests));
        Assert.Equal([typeof(Area), typeof(Floor), typeof(Var)], types);
        Assert.Throws<ArgumentException>(() => XMLReflectionExt.GetXMLMembersCached(typeof(Twice)));
    }
}
