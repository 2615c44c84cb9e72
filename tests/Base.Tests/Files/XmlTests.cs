/*
 * Tests writing objects as XML and reading them back, for lists in a file and for a single object.
 * Pair has one attribute and one element, and Special adds a property that shows whether a derived
 * type is written in full.
 */
using System.Xml.Serialization;
using MLib.Files;

namespace Base.Tests.Files;

public sealed class XmlTests : InTempFolder
{
    public class Pair
    {
        [XmlAttribute] public string? From { get; set; }
        public int Level { get; set; }
    }

    public sealed class Special : Pair
    {
        public string? More { get; set; }
    }

    [Fact]
    public void A_list_reads_back_from_its_file()
    {
        var file = Root.Sub("Index.xml");
        // The last argument edits the XML text before it is stored: 3 becomes 4, so Level reads
        // back as 4.
        XMLUtils.WriteListToXML([new Pair { From = "青<岚>", Level = 3 }, new Pair()], file, xml => xml.Replace("3", "4"));
        Assert.Equal(
            $"{XMLUtils.XMLHeader.Replace("\r", "")}\n\t<Pair From=\"青&lt;岚&gt;\">\n\t<Level>4</Level>\n</Pair>\n\t<Pair>\n\t<Level>0</Level>\n</Pair>\n</root>\n",
            file.ReadAllText().Replace("\r", ""));
        Assert.Equal([("青<岚>", 4), (null, 0)], XMLUtils.LoadList<Pair>(file).Select(one => (one.From, one.Level)));

        // An edit that throws must leave the old file whole, so both entries are still there
        // afterwards.
        Assert.Throws<TimeoutException>(() => XMLUtils.WriteListToXML([new Pair()], file, _ => throw new TimeoutException()));
        Assert.Equal(2, XMLUtils.LoadList<Pair>(file).Count);
    }

    [Fact]
    public void An_object_has_all_of_its_own_type()
    {
        // The type argument is only Pair, but the object's own type decides the element name and
        // brings in More.
        var xml = XMLTool.SerializeXML<Pair>(new Special { More = "m" });
        Assert.Equal("<Special><Level>0</Level><More>m</More></Special>", xml);
        Assert.Equal("m", XMLTool.DeserializeXML<Special>(Write("one.xml", xml))!.More);
        Assert.Equal("xml 解析错误:<Pair", Assert.Throws<Exception>(() => XMLUtils.DeserializeXML<Pair>("<Pair")).Message);
    }
}
