/*
 * Checks that objects marked as references keep their identity through a message, cycles included,
 * and that members of type object bring back values of their own type. The tests clone a small
 * graph of Person, Hero and Sword and compare the members of the copy by reference. The rest shows
 * what is refused: values that can't be written, numbers of objects that don't exist or don't fit,
 * and references to value types.
 */
namespace Serialization.Tests.Model;

public class ReferenceTests
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(ReferenceTests));

    /// <summary>
    /// The derived type takes field 9 of Person, so no member here may use that number.
    /// </summary>
    [ProtoContract, ProtoInclude(9, typeof(Hero))]
    public class Person
    {
        [ProtoMember(1)] public string? Name { get; set; }
        [ProtoMember(2, AsReference = true)] public Person? Master { get; set; }
        [ProtoMember(3, AsReference = true)] public List<Person> Friends { get; set; } = [];
        [ProtoMember(4)] public Sword? Sword { get; set; }
        [ProtoMember(5, DynamicType = true)] public object? Luck { get; set; }
    }

    [ProtoContract]
    public class Hero : Person
    {
        [ProtoMember(1)] public int Level { get; set; }
    }

    /// <summary>
    /// Makes references the default for this type, so that Person.Sword is shared without a mark of
    /// its own.
    /// </summary>
    [ProtoContract(AsReferenceDefault = true)]
    public class Sword
    {
        [ProtoMember(1)] public string? Name { get; set; }
    }

    [ProtoContract]
    public class Wrong
    {
        [ProtoMember(1, AsReference = true)] public int Number { get; set; }
    }

    [Fact]
    public void What_several_mean_stays_one_object()
    {
        var sword = new Sword { Name = "听雨" };
        var pupil = new Hero { Name = "阿青", Level = 3, Sword = sword };
        var master = new Person { Name = "老关", Sword = sword, Friends = { pupil }, Luck = sword };
        // The cycles can only be closed once both objects exist: pupil and master point at each
        // other, and each also at itself.
        pupil.Master = master;
        pupil.Friends.Add(pupil);
        // A second entry for the same pupil, so that the copy must hold one Hero twice and not two
        // alike.
        master.Friends.Add(pupil);
        master.Master = master;

        var read = (Person)model.DeepClone(master)!;
        var hero = Assert.IsType<Hero>(read.Friends[0]);
        Assert.Equal(("老关", "阿青", 3, "听雨"), (read.Name, hero.Name, hero.Level, read.Sword!.Name));
        Assert.Same(read, read.Master);
        Assert.Same(read, hero.Master);
        Assert.Same(hero, read.Friends[1]);
        Assert.Same(hero, Assert.Single(hero.Friends));
        Assert.Same(read.Sword, hero.Sword);
        // Luck is compared by type and name alone, not by identity with Sword.
        Assert.Equal("听雨", Assert.IsType<Sword>(read.Luck).Name);
        // The next message knows nothing of this one.
        Assert.NotSame(read.Sword, ((Person)model.DeepClone(master)!).Sword);
    }

    [Theory]
    [InlineData("吉")]
    [InlineData(5)]
    [InlineData(true)]
    public void A_member_for_anything_takes_values_of_the_platform(object luck)
    {
        // The same value stands in the outer person and in a friend, so a second occurrence within
        // one message is read as well.
        var read = (Person)model.DeepClone(new Person { Luck = luck, Friends = { new() { Luck = luck } } })!;
        Assert.Equal((luck, luck), (read.Luck, read.Friends[0].Luck));
    }

    [Fact]
    public void What_could_not_be_read_is_not_written() =>
        Assert.Throws<InvalidOperationException>(() => model.ToHex(new Person { Luck = new List<int> { 1 } }));

    [Fact]
    public void What_never_came_cannot_be_meant()
    {
        model.ToHex(new Person());
        // A friend with a number that nobody has, and one that has another type.
        Assert.Throws<ProtoException>(() => model.FromHex<Person>("1A020805"));
        // Field 4 must be a Sword, but the number 0 belongs to the Person being read, the one
        // object known so far.
        Assert.Throws<ProtoException>(() => model.FromHex<Person>("22020800"));
        // The mark is refused when the int member is first prepared for writing, not when the type
        // is declared.
        Assert.Equal("AsReference cannot be used with value-types", Assert.Throws<InvalidOperationException>(() => model.ToHex(new Wrong { Number = 1 })).Message);
    }
}
