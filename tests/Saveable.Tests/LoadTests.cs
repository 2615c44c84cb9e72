/*
 * Checks what loading and updating accept, what they refuse and what is left after a refusal. A
 * filled sect is saved, loaded into another domain and compared as sorted text. Broken saves
 * return null and keep the old root, differences that make no sense throw and change nothing, and
 * single bad values are passed over with a warning. Further tests look at numbers, ids, strangers
 * from other domains, very long chains and the domain for temporary graphs.
 */
using System.Collections;
using MLib.FlexBuffers;

namespace SaveableTests;

public class LoadTests
{
    private const string Sect = "SaveableTests.Sect";
    private const string Disciple = "SaveableTests.Disciple";

    [Fact]
    public void What_was_saved_comes_back()
    {
        var sect = Domains.Filled();
        var domain = SPojoDomain<Sect>.CreateForSelfTest(Domains.Context, "L");
        var loaded = domain.LoadRoot(sect.SaveStr())!;
        Assert.Equal(Text(sect.Save()), Text(loaded.Save()));
        Assert.Equal([long.MaxValue, -1], loaded.Scores);
        Assert.IsType<Elder>(loaded.Master);
        // Master is also the second disciple. References have to lead to one object again, and
        // InitBind has to run once for it, not once per reference.
        Assert.Same(loaded.Master, loaded.Disciples[1]);
        Assert.Equal(1, loaded.Master.Binds);
        // The store must hold just the objects that can be reached from the root. Updating with
        // the same data then reports no change, and nothing is left to submit.
        Assert.True(domain.PojoStore!.SamePojos(loaded.FetchAllSaveables(true)));
        Assert.False(domain.FullUpdate(sect.SaveStr()));
        Assert.Equal("{}", loaded.GenerateSubmitStr());
    }

    [Fact]
    public void All_forms_of_saved_data_give_the_same()
    {
        // One sect goes through five forms: JSON text, the same text with doubled commas, a
        // Hashtable, the dictionaries of SaveV2 and a FlexBuffers vector.
        var sect = Domains.Filled();
        var saved = sect.SaveV2();
        foreach (var loaded in new[]
        {
            Domains.Server().LoadRoot(sect.SaveStr()),
            // Not quite JSON.
            Domains.Server().LoadRoot(sect.SaveStr().Replace("\",\"", "\",,\"")),
            Domains.Server().LoadRoot(sect.Save()),
            Domains.Server().LoadRoot(saved),
            Domains.Server().LoadRoot<Sect>(Flex(saved)).Root,
        })
            Assert.Equal(Text(sect.Save()), Text(loaded!.Save()));
        // The last object is there twice. Flex counts after the doubling, so the counts in the
        // head agree with the records, and it is the repetition that is refused.
        Assert.Null(Domains.Server().LoadRoot<Sect>(Flex(saved.Append(saved.Last()))).Root);
    }

    /// <summary>
    /// Builds the binary form: first a map from class name to number of objects, then three entries
    /// per object, which are class name, id and a map of its attributes. The order matters, as the
    /// reader has no names for the entries.
    /// </summary>
    private static FlxVector Flex(IEnumerable<KeyValuePair<string, Dictionary<string, string>>> saved)
    {
        var bytes = FlexBufferBuilder.Vector(vector =>
        {
            vector.Map(map =>
            {
                foreach (var type in saved.GroupBy(static one => SaveNameUtils.GetClassName(one.Key)))
                    map.Add(type.Key!, type.Count());
            });
            foreach (var (name, record) in saved)
            {
                var (type, id) = SaveNameUtils.SplitSaveName(name)!.Value;
                vector.Add(type);
                vector.Add(id);
                vector.Map(map =>
                {
                    foreach (var (key, value) in record)
                        map.Add(key, value);
                });
            }
        });
        return FlxValue.FromBytes(bytes).AsVector;
    }

    /// <summary>
    /// The cases are no text, cut text, a list, no objects, a class name without its namespace, a
    /// record without _id, an _id that differs from the one in the name, and a record that is no
    /// map. Three dollar signs let the braces of JSON stand as they are.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{")]
    [InlineData("[1]")]
    [InlineData("{}")]
    [InlineData("""{"Sect":{"_id":"1"}}""")]
    [InlineData($$$"""{"{{{Sect}}}:1":{"Name":"no id"}}""")]
    [InlineData($$$"""{"{{{Sect}}}:1":{"_id":"2"}}""")]
    [InlineData($$$"""{"{{{Sect}}}:1":7}""")]
    public void A_save_that_is_none_leaves_the_old_data(string saved)
    {
        var (server, client) = Domains.Pair(static sect => sect.Name = "青岚");
        Assert.Null(client.LoadRoot(saved));
        // The old root must not just be there but still work, so a difference is applied to it
        // after the refusal.
        server.Level = 8;
        client.DiffUpdate(server.GenerateSubmitStr());
        Assert.Equal(("青岚", 8), (client.Root!.Name, client.Root.Level));
    }

    /// <summary>
    /// The cases are cut text, an unknown class, a class that can't be saved, a second root, and
    /// two disciples whose __SPojo_Type is no kind of disciple.
    /// </summary>
    [Theory]
    [InlineData("{")]
    [InlineData("""{"Sect":{"_id":"1"}}""")]
    [InlineData("""{"System.Text.StringBuilder:1":{"_id":"1"}}""")]
    [InlineData($$$"""{"{{{Sect}}}:2":{"_id":"2"}}""")]
    [InlineData($$$"""{"{{{Disciple}}}:9":{"_id":"9","__SPojo_Type":"System.Text.StringBuilder"}}""")]
    [InlineData($$$"""{"{{{Disciple}}}:9":{"_id":"9","__SPojo_Type":"{{{Sect}}}"}}""")]
    public void An_update_that_makes_no_sense_changes_nothing(string difference)
    {
        var (server, client) = Domains.Pair();
        var before = client.Root!.SaveStr();
        // A good change of Level is put before the bad part, so {"Sect":…} becomes
        // {"<root>":{"Level":"9"},"Sect":…}. If the good part stayed after the exception, the
        // comparison below would show it. The lone brace is too short to take it.
        if (difference.Length > 1)
            difference = $$"""{"{{server.SaveNameG}}":{"Level":"9"},{{difference[1..]}}""";
        Assert.ThrowsAny<Exception>(() => client.DiffUpdate(difference));
        Assert.Equal(before, client.Root.SaveStr());
        // The flag has to fall after an exception as well, or the domain would seem to be loading
        // for ever.
        Assert.False(client.LoadOrUpdating);
    }

    /// <summary>
    /// In order: no number, too large for an int, two parts of three, a cut list, a text among
    /// numbers, null among texts, an id that nobody has, and an attribute that Sect doesn't
    /// declare.
    /// </summary>
    [Theory]
    [InlineData("Level", "many")]
    [InlineData("Level", "99999999999")]
    [InlineData("Place", "1,2")]
    [InlineData("Scores", "[1,")]
    [InlineData("Scores", "[\"1\"]")]
    [InlineData("Rules", "[null]")]
    [InlineData("Master", "77")]
    [InlineData("Title", "unknown")]
    public void A_damaged_value_is_passed_over(string attr, string value)
    {
        // The attributes get values that differ from their defaults, so a reset to the default
        // would be noticed just like a wrong value.
        var (server, client) = Domains.Pair(static sect =>
        {
            sect.Level = 4;
            sect.Place = new(1, 2, 3);
            sect.Scores.Add(5);
            sect.Rules.Add("不偷");
            sect.Master = new(sect.Domain);
        });
        var before = Text(client.Root!.Save());
        Assert.False(client.DiffUpdate(Domains.Record(server.SaveNameG!, (attr, value))));
        Assert.NotEmpty(client.LastWarnings);
        Assert.Equal(before, Text(client.Root.Save()));
    }

    [Fact]
    public void A_value_that_the_program_cannot_read_stops_no_other()
    {
        var (server, client) = Domains.Pair(static sect => sect.Guard = new Tiger(sect.Domain) { Seal = new(3) });
        var tiger = (Tiger)client.Root!.Guard!;
        // Seal's converter throws a plain Exception for "broken", not a FormatException. That too
        // must cost this one value only: Stripes from the same record arrives, so the update
        // reports a change.
        Assert.True(client.DiffUpdate(Domains.Record(server.Guard!.SaveNameG!, ("Seal", "broken"), ("Stripes", "7"))));
        Assert.Equal((new(3), 7), (tiger.Seal, tiger.Stripes));
    }

    [Fact]
    public void Lists_keep_what_numbers_and_texts_there_are()
    {
        // A fixed seed gives the same numbers in each run. Random bits are read as floats and
        // doubles, which brings very small, very large and long fractions, and now and then a NaN.
        var random = new Random(5);
        var sect = Domains.Server().CreateRoot();
        for (var i = 0; i < 1000; i++)
        {
            sect.Odds.Add(BitConverter.Int32BitsToSingle(random.Next()));
            sect.Prices.Add(BitConverter.Int64BitsToDouble(random.NextInt64()));
        }
        // The limits are added by hand, since random bits would hardly hit them. A null text comes
        // back as an empty one.
        sect.Odds.AddG(float.NegativeInfinity, float.Epsilon, float.MaxValue);
        sect.Prices.AddG(double.PositiveInfinity, double.Epsilon, double.MinValue);
        sect.Rules.AddG("不偷", null!);
        var loaded = Domains.Server().LoadRoot(sect.SaveStr())!;
        // Nothing stands for a number that is none, but the others keep their places.
        Assert.Equal(sect.Odds.Select(static one => float.IsNaN(one) ? 0 : one), loaded.Odds);
        Assert.Equal(sect.Prices.Select(static one => double.IsNaN(one) ? 0 : one), loaded.Prices);
        Assert.Equal(["不偷", ""], loaded.Rules);
    }

    [Fact]
    public void A_list_takes_nobody_from_elsewhere()
    {
        var (sect, stranger) = (Domains.Filled(), new Disciple(Domains.Server()));
        var before = sect.SaveStr();
        Assert.ThrowsAny<Exception>(() => sect.Disciples.Add(stranger));
        // Master belongs here and comes before the stranger. AddRange must not have taken him when
        // it fails, or the saved text would differ.
        Assert.ThrowsAny<Exception>(() => sect.Disciples.AddRange([sect.Master!, stranger]));
        Assert.ThrowsAny<Exception>(() => sect.Disciples[0] = stranger);
        Assert.ThrowsAny<Exception>(() => sect.Disciples = new SList<Disciple>().AddG(stranger));
        Assert.Equal(before, sect.SaveStr());
    }

    [Fact]
    public void A_part_that_cannot_be_loaded_leaves_nobody_behind()
    {
        var domain = Domains.Client();
        domain.LoadRoot(Domains.Filled().SaveStrPublic());
        var before = domain.PojoStore!.Count;
        // Disciple 70 is fine but needs 71, whose type can't be loaded. The count in the store
        // shows whether 70 stayed behind.
        const string part = $$$"""
            {"{{{Disciple}}}:70":{"_id":"70","Teacher":"71"},"{{{Disciple}}}:71":{"_id":"71","__SPojo_Type":"System.Text.StringBuilder"}}
            """;
        Assert.ThrowsAny<Exception>(() => domain.LoadRoot<Disciple>(part, partial: true));
        Assert.Equal(before, domain.PojoStore.Count);
    }

    [Fact]
    public void A_new_object_takes_the_place_of_no_loaded_one()
    {
        var first = SPojoDomain<Disciple>.CreateSkyServer(Domains.Context, "S").CreateRoot();
        // The root, his teacher and the teacher's teacher have ids 1 to 3. A Disciple as root
        // keeps no highest ids, so the domain has to learn from the loaded objects that 4 is next.
        first.Teacher = new(first.Domain) { Teacher = new(first.Domain) };
        var domain = SPojoDomain<Disciple>.CreateSkyServer(Domains.Context, "L");
        domain.LoadRoot(first.SaveStr());
        Assert.Equal(4, new Disciple(domain).Id());
    }

    /// <summary>A difference for an object whose beginning got lost.</summary>
    [Fact]
    public void Half_an_object_is_none()
    {
        // The record has no _id, and the client knows nobody with id 5. It is dropped with a
        // warning and must not leave an object with just a Strength.
        var (server, client) = Domains.Pair();
        Assert.False(client.DiffUpdate(Domains.Record(Disciple + ":5", ("Strength", "3"))));
        Assert.Contains(client.LastWarnings, static one => one.Contains("没有ID"));
        Assert.Null(client.PojoStore!.Get(typeof(Disciple), 5));
    }

    [Fact]
    public void A_long_chain_of_objects_is_no_deep_one()
    {
        var server = Domains.Server().CreateRoot();
        var last = server.Master = new Disciple(server.Domain);
        // The chain has 50,001 disciples. Code that calls itself for each teacher would overflow
        // the stack, which ends the whole process, so saving, loading, walking and submitting have
        // to manage without.
        for (var i = 0; i < 50_000; i++)
            last = last.Teacher = new Disciple(server.Domain);
        last.Strength = 12;
        var loaded = Domains.Client().LoadRoot(server.SaveStr())!;
        Assert.Equal(12, loaded.EnumAllSaveables(true).OfType<Disciple>().Last().Strength);
        server.GenerateSubmitStr();
    }

    [Fact]
    public void Temporary_graphs_leave_nothing_behind()
    {
        var sect = Domains.Filled();
        // Both loads bring the same ids into one domain. The second must make its own objects and
        // not find those of the first, and neither may become the root.
        var first = Domains.Context.DummyDomain.LoadRoot<Sect>(sect.SaveStr())!;
        var again = Domains.Context.DummyDomain.LoadRoot<Sect>(sect.SaveStr())!;
        Assert.Null(Domains.Context.DummyDomain.Root);
        Assert.NotSame(first.Master, again.Master);
        Assert.Same(again.Master, again.Disciples[1]);
        Assert.Equal(Text(first.Save()), Text(again.Save()));
    }

    /// <summary>
    /// A Hashtable promises no order of keys, so two equal saves can be compared as text only when
    /// sorted.
    /// </summary>
    private static string Text(Hashtable save) => QuillJSONV2Facade.ToJsonByV2(save, sort: true);
}
