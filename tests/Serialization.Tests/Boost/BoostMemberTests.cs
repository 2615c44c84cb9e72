/*
 * Pins down which members and types get accessors, and in what order the members come. The nested
 * contracts are the samples, so adding another one here changes the expected list of types.
 */
namespace Serialization.Tests.Boost;

public class BoostMemberTests
{
    /// <summary>
    /// The order ignores the ProtoMember numbers: properties have 1 and fields 2, yet fields come
    /// first.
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
        // The filter keeps to contracts nested in this class; sorting by name makes the order of
        // the search irrelevant.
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

    [ProtoContract]
    public sealed class Derived : Base
    {
        [ProtoMember(1)] public int OwnProperty { get; set; }
        [ProtoMember(2)] public int OwnField;
    }

    /// <summary>
    /// Ignored is left out by its mark and Computed has no setter, so two names remain.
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
