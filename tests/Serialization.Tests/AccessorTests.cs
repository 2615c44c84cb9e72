/*
 * Checks the generated accessors, the pool of struct boxes, and the helpers that fill objects and
 * test whether messages come back. GeneratedBoosterTests registers the accessors with a model of
 * its own and then looks at the creators, setters and usage counts. SampleObjectTests uses
 * DeepCreate and CloneTest, with Forgetful as a message that must fail.
 */
using KXFrameWork.Reflection;

namespace Serialization.Tests.Accessors;

public class GeneratedBoosterTests
{
    private readonly DefaultProtoBufBoost_AutoGen accessors = new();
    private readonly RuntimeTypeModel model = TypeModel.Create("accessors");

    public GeneratedBoosterTests() => accessors.Do(model.Booster);

    /// <summary>
    /// Odd has no setter listed for Frozen, InitOnly and PrivatelySet. Demanding can't be made with
    /// a bare new because its member is required, yet that member can be set. Cat lists its own
    /// member before the inherited one.
    /// </summary>
    [Theory]
    [InlineData(typeof(Odd), true, "event Nested Inner Inners")]
    [InlineData(typeof(Odd.Nest.Egg), true, "Weather")]
    [InlineData(typeof(Frozen), false, "")]
    [InlineData(typeof(Demanding), false, "Name")]
    [InlineData(typeof(Cat), true, "Lives Name")]
    [InlineData(typeof(Engine.Quaternion), true, "x y z w")]
    public void Code_makes_and_sets_what_it_can(Type type, bool isMade, string members)
    {
        Assert.Equal(isMade, model.Booster.HasCreator(type));
        var setters = model.Booster.TryGetSetterDict(type, out var known) ? known.Keys.ToArray() : [];
        Assert.Equal(members, string.Join(' ', setters));
    }

    [Fact]
    public void Usage_tells_what_was_done()
    {
        var bytes = new MemoryStream();
        model.Serialize(bytes, new Place { X = 1, Cell = new() { Column = 2 }, Name = "桥" });
        bytes.Position = 0;
        model.Deserialize(bytes, null, typeof(Place));
        // Four sets are X, Cell and Name of Place and Column of Cell; Row is 0 and isn't written.
        // The two structs taken are Place and Cell.
        Assert.StartsWith("#0 NewClass[0] NewList[0] Set[4] Get[1] 新结构[0预分配/2取] 旧结构Box[0] 旧DeBox无 结构池✓", accessors.Usage);
        accessors.ResetUsage();
        Assert.Equal("#1 NewClass[0] NewList[0] Set[0] Get[0] 新结构[0预分配/0取] 旧结构Box[0] 旧DeBox无 结构池○", accessors.Usage);
    }

    [Fact]
    public void A_box_has_one_user_whatever_happens()
    {
        var pool = new KXStructBoxPool<Cell>("Tests");
        var box = pool.Spawn();
        box.Dispose();
        // A second Dispose must do nothing. If it put the box back twice, the two Spawn calls
        // below would hand out the same one.
        box.Dispose();
        Assert.NotSame(pool.Spawn(), pool.Spawn());

        // Each loop writes its own number and step into its box and must take out exactly these. A
        // box shared by two threads would mix them, also while Reset empties the pool under boxes
        // in use.
        Parallel.For(0, 8, thread =>
        {
            for (var i = 0; i < 20_000; i++)
            {
                var mine = pool.Spawn(new() { Column = thread });
                mine.Value.Row = i;
                if (i % 1000 == 0)
                    pool.Reset();
                Assert.Equal(new() { Column = thread, Row = i }, mine.Take());
            }
        });
    }

    [Fact]
    public void The_warm_up_knows_all_types()
    {
        accessors.WarmUp(trace: false, out var first, out var second);
        Assert.True(first > 0 && second > 0);
        // This looks at the default model, which the whole process shares, not at the model of
        // this class.
        Assert.True(RuntimeTypeModel.Default.RunStatus.WarmUpCompleted);
    }
}

public class SampleObjectTests
{
    private readonly SerHelper helper = new(PBSerHelperArgs.Instance);

    [Fact]
    public void Members_have_values_and_types_do_not_repeat_in_themselves()
    {
        // The callback gives 5 for one member; null leaves the choice to the helper. Inner stays
        // null and Inners empty, because filling an Odd inside an Odd would never end.
        var odd = (Odd)helper.DeepCreate(typeof(Odd), static member => member.Name == "event" ? 5 : null)!;
        Assert.Equal(5, odd.@event);
        Assert.StartsWith("FAKE", odd.PrivatelySet);
        Assert.Single(odd.Nested!);
        Assert.Null(odd.Inner);
        Assert.Empty(odd.Inners!);
        Assert.Null(((Odd)helper.DeepCreate(typeof(Odd), noDeep: true)!).PrivatelySet);
        Assert.Null(helper.DeepCreate(typeof(IDisposable)));
    }

    [Fact]
    public void Checks_find_messages_that_do_not_come_back()
    {
        // The open List<> can't be instantiated, so the check has to pass over it instead of
        // failing.
        Assert.True(Check(typeof(Sample), typeof(Odd), typeof(Place), typeof(Dog), typeof(List<>)));
        Assert.False(Check(typeof(Dog), typeof(Forgetful)));
        Assert.True(Check(typeof(Known)));

        static bool Check(params Type[] types) => DirectProtoBufTools.CloneTest(
            types, static member => member.Name switch
            {
                nameof(Sample.Uri) => new Uri("https://example.org"),
                nameof(Sample.Full) => new int[3],
                _ => null,
            },
            noDeep: false, silent: true);
    }

    [ProtoContract]
    public class Forgetful
    {
        private int reads;
        /// <summary>
        /// Reading changes the value, and setting doubles it: a new object gives 1, but after 1 is
        /// set the next read gives 3.
        /// </summary>
        [ProtoMember(1)] public int Number { get => reads++ + 1; set => reads = value * 2; }
    }

    /// <summary>
    /// Inherits the same unstable Number, yet the check passes, because the mark takes the type out
    /// of it.
    /// </summary>
    [ProtoContract, PBTestSkip]
    public sealed class Known : Forgetful;
}
