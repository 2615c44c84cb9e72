/*
 * Tests the Booster, a register of creators, getters and setters looked up by type and member
 * name, and the choice of members that PBSerHelperArgs makes for it. BoosterTests works on a fresh
 * Booster in each test, so registrations don't carry over. BoostMemberTests reads its expectations
 * off the small nested contracts at the end.
 */
namespace Serialization.Tests.Boost;

public class BoosterTests
{
    private readonly Booster booster = new();

    [Fact]
    public void Makes_lists_of_numbers_from_the_start()
    {
        Type[] numbers =
        [
            typeof(sbyte), typeof(byte), typeof(short), typeof(ushort), typeof(int), typeof(uint),
            typeof(float), typeof(char), typeof(ulong), typeof(long), typeof(double),
        ];
        foreach (var number in numbers)
        {
            var listType = typeof(List<>).MakeGenericType(number);
            // The argument is the capacity, not the count: 5 gives an empty list with room for 5.
            var list = booster.TryGetListCreator(listType)!(5);
            Assert.IsType(listType, list);
            Assert.Equal(5, listType.GetProperty("Capacity")!.GetValue(list));
        }
        // Lists of other types have no creator until one is registered, and a lookup without a
        // result gives null instead of throwing.
        Assert.Null(booster.TryGetListCreator(typeof(List<string>)));
        Assert.Null(booster.TryGetCreator(typeof(int)));
    }

    [Fact]
    public void Keeps_the_last_that_was_registered()
    {
        // A creator for List<int> exists from the start, so this replaces a built-in one. The list
        // with one item tells the new creator from the old, which would return an empty list.
        booster.RegisterListNew(typeof(List<int>), static _ => new List<int> { 1 });
        Assert.Single(booster.TryGetListCreator(typeof(List<int>))!(0));

        booster.RegisterSet(typeof(Uri), "Host", static (_, _) => { });
        Action<object, object?> last = static (_, _) => { };
        // The second registration under the same type and name must replace the first without an
        // error. The delegate is kept in a variable so that Assert.Same can tell the two apart.
        booster.RegisterSet(typeof(Uri), "Host", last);
        Assert.True(booster.TryGetSetter(typeof(Uri), "Host", out var found));
        Assert.Same(last, found);
    }

    /// <summary>
    /// One case has the right type with a wrong first letter, the other the right name on a wrong
    /// type. Both parts of the key have to match, with case.
    /// </summary>
    [Theory]
    [InlineData(typeof(Uri), "host")]
    [InlineData(typeof(string), "Host")]
    public void Finds_members_by_type_and_exact_name(Type type, string name)
    {
        booster.RegisterSet(typeof(Uri), "Host", static (_, _) => { });
        booster.RegisterGet(typeof(Uri), "Host", static (_, _) => null);
        Assert.False(booster.TryGetSetter(type, name, out _));
        Assert.False(booster.TryGetGetter(type, name, out _));
    }

    [Fact]
    public void Remembers_sealed_types()
    {
        // Null is accepted and marks nothing, and a type given twice is no error.
        booster.MarkTypesAsSealed(null);
        booster.MarkTypesAsSealed([typeof(Uri), typeof(Uri)]);
        Assert.True(booster.IsMarkSealed(typeof(Uri)));
        Assert.False(booster.IsMarkSealed(typeof(Version)));
    }
}

public class BoostMemberTests
{
    /// <summary>
    /// Two of the types carry no protobuf marks at all, Quaternion and Vector2, and still yield
    /// their components in declared order.
    /// </summary>
    [Theory]
    [InlineData(typeof(Derived), "OwnField InheritedField OwnProperty InheritedProperty")]
    [InlineData(typeof(Implicit), "Field Property")]
    [InlineData(typeof(Engine.Quaternion), "x y z w")]
    [InlineData(typeof(System.Numerics.Vector2), "X Y")]
    public void Fields_come_before_properties_and_own_before_inherited(Type type, string names) =>
        Assert.Equal(names, string.Join(' ', PBSerHelperArgs.GetAllBoostMembersEx(type).Select(static one => one.Name)));

    [Fact]
    public void Only_contracts_of_the_module_get_accessors()
    {
        // Without the filter the result would hold the other contracts of this test assembly as
        // well.
        var types = PBSerHelperArgs.Instance.GetAllBoostTypes(typeof(Derived).Assembly, static one => one.DeclaringType == typeof(BoostMemberTests));
        Assert.Equal([typeof(Base), typeof(Derived), typeof(Implicit)], types.OrderBy(static one => one.Name));
    }

    [ProtoContract]
    public class Base
    {
        [ProtoMember(1)] public int InheritedProperty { get; set; }
        [ProtoMember(2)] public int InheritedField;
        public int Unmarked;
    }

    /// <summary>
    /// Its numbers repeat those of Base, which is allowed because the two are separate contracts.
    /// </summary>
    [ProtoContract]
    public sealed class Derived : Base
    {
        [ProtoMember(1)] public int OwnProperty { get; set; }
        [ProtoMember(2)] public int OwnField;
    }

    /// <summary>
    /// AllPublic takes public members without a ProtoMember mark, so here it is the marks and
    /// setters that decide what is left out.
    /// </summary>
    [ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
    public sealed class Implicit
    {
        public int Property { get; set; }
        public int Field;
        [ProtoIgnore] public int Ignored;
        public int Computed => Field;
    }
}
