namespace Base.Tests.Reflection;

public sealed class AccessorTests
{
    private class Room
    {
        public int Size { get; set; }
        public string? Name { get; private set; }
        public int Doors => 2;
        public int Broken => throw new TimeoutException();
    }

    private struct Spot
    {
        public int X { get; set; }
    }

    [Fact]
    public void Properties_are_read_and_written_by_name()
    {
        var room = new Room();
        typeof(Room).GetFastSetterG("Size")!(room, 5);
        typeof(Room).GetFastSetterG("Name")!(room, "hall");
        Assert.Equal([5, "hall"], [typeof(Room).GetFastGetterG("Size")!(room), typeof(Room).GetFastGetterG("Name")!(room)]);
        Assert.Same(typeof(Room).GetFastGetterG("Size"), typeof(Room).GetFastGetterG("Size"));
        Assert.Null(typeof(Room).GetFastGetterG("Missing"));
        Assert.Null(typeof(Room).GetFastSetterG("Doors"));
        Assert.Throws<TimeoutException>(() => typeof(Room).GetFastGetterG("Broken")!(room));

        object spot = new Spot();
        typeof(Spot).GetFastSetterG("X")!(spot, 3);
        Assert.Equal(3, ((Spot)spot).X);
    }

    [Fact]
    public void Every_way_to_make_a_setter_behaves_the_same()
    {
        var size = typeof(Room).GetProperty("Size")!;
        Action<Room, object?>[] setters =
        [
            SetterUtils0.MakeSetterDelegate(typeof(Room), size)!,
            SetterUtils0.MakeSetterDelegate<Room>(size)!,
            SetterUtils1.MakeSetterDelegate<Room>(size)!,
        ];
        Assert.All(setters, set =>
        {
            var room = new Room();
            set(room, 7);
            Assert.Equal(7, room.Size);
            Assert.Throws<InvalidCastException>(() => set(room, "7"));
        });
        foreach (var closed in new[] { "Name", "Doors" }.Select(one => typeof(Room).GetProperty(one)!))
            Assert.Equal([null, null], new object?[]
            {
                SetterUtils0.MakeSetterDelegate<Room>(closed), SetterUtils1.MakeSetterDelegate<Room>(closed),
            });
    }

    [Theory]
    [InlineData(typeof(int), 0)]
    [InlineData(typeof(int?), null)]
    [InlineData(typeof(string), null)]
    public void Types_have_a_default(Type type, object? value) => Assert.Equal(value, type.GetDefaultG());

    [Fact]
    public void Each_constructor_of_a_type_is_its_own()
    {
        var activator = new FastActivatorG();
        Assert.Equal(16, activator.Create<List<int>>(16).Capacity);
        Assert.Equal([1, 2], activator.Create<List<int>>(new[] { 1, 2 }));
        Assert.Empty(activator.Create<List<int>>());
        Assert.Same(activator.GetActivator(typeof(List<int>), 1), activator.GetActivatorByParamTypes(typeof(List<int>), typeof(int)));
        Assert.Equal(new DateTime(5), activator.Create<DateTime>(5));
        Assert.Contains("List<int>(string)", Assert.Throws<MissingMethodException>(() => activator.Create<List<int>>("x")).Message);
    }
}
