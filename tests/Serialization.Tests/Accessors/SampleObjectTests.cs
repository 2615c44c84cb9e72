/*
 * Tests DeepCreate, which fills an object with made-up values, and CloneTest, which reports
 * whether messages survive a round trip. Both take a callback that may supply the value of a
 * member, and null there leaves it to the helper.
 */
namespace Serialization.Tests.Accessors;

public class SampleObjectTests
{
    private readonly SerHelper helper = new(PBSerHelperArgs.Instance);

    [Fact]
    public void Members_have_values_and_types_do_not_repeat_in_themselves()
    {
        var odd = (Odd)helper.DeepCreate(typeof(Odd), static member => member.Name == "event" ? 5 : null)!;
        Assert.Equal(5, odd.@event);
        Assert.StartsWith("FAKE", odd.PrivatelySet);
        Assert.Single(odd.Nested!);
        Assert.Null(odd.Inner);
        Assert.Empty(odd.Inners!);
        // With noDeep the text stays null, where the deep call above made one.
        Assert.Null(((Odd)helper.DeepCreate(typeof(Odd), noDeep: true)!).PrivatelySet);
        Assert.Null(helper.DeepCreate(typeof(IDisposable)));
    }

    [Fact]
    public void Checks_find_messages_that_do_not_come_back()
    {
        Assert.True(Check(typeof(Sample), typeof(Odd), typeof(Place), typeof(Dog), typeof(List<>)));
        // One bad type is enough: Dog passes by itself, Forgetful turns the result to false.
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
        /// Never equal after a copy: setting 1 stores 2, and the next read returns 3.
        /// </summary>
        [ProtoMember(1)] public int Number { get => reads++ + 1; set => reads = value * 2; }
    }

    [ProtoContract, PBTestSkip]
    public sealed class Known : Forgetful;
}
