/*
 * Checks when serialization callbacks run, in which order and with which arguments. Base and
 * Derived note their callbacks in Heard, which the tests compare with the expected sequence, while
 * Wrong and Twice hold declarations the model must refuse. MWPBConfig.EnableCallbacks is shared by
 * the whole process, so the class runs in the Switches collection and switches it off after each
 * test.
 */
using System.Runtime.Serialization;

namespace Serialization.Tests.Model;

[Collection(nameof(Switches))]
public sealed class CallbackTests : IDisposable
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(CallbackTests));

    public void Dispose() => MWPBConfig.EnableCallbacks = false;

    [Fact]
    public void Reach_each_level_of_a_hierarchy_with_the_callers_context()
    {
        MWPBConfig.EnableCallbacks = true;
        var context = new SerializationContext { Context = "mine" };
        var message = new Derived();
        using var stream = new MemoryStream();
        model.Serialize(stream, message, context);
        Assert.Equal(["base before mine", "derived before", "base after", "derived after"], message.Heard);

        stream.Position = 0;
        // Asks for Base, but the bytes name Derived through field 10. Callbacks of both levels
        // run, base first, and the Type argument is the real type, not the requested one.
        var read = (Derived)model.Deserialize(stream, null, typeof(Base), context)!;
        Assert.Equal(["base reading", "derived reading Derived", "base read", "derived read"], read.Heard);
    }

    [Fact]
    public void Are_off_but_for_those_of_new_objects()
    {
        // The switch is off here, yet the callbacks before reading still run, for both levels;
        // those around writing and after reading don't.
        var message = new Derived();
        var read = model.FromHex<Derived>(model.ToHex(message));
        Assert.Empty(message.Heard);
        Assert.Equal(["base reading", "derived reading Derived"], read.Heard);
    }

    [Fact]
    public void Have_a_fixed_signature()
    {
        Assert.Contains("Invalid callback signature", Assert.Throws<NotSupportedException>(() => model.ToHex(new Wrong())).Message, StringComparison.Ordinal);
        // The library's attribute and the platform's OnSerialized stand for the same event, so
        // using both in one class is a duplicate.
        Assert.Contains("Duplicate AfterSerialize callbacks", Assert.Throws<ProtoException>(() => model.ToHex(new Twice())).Message, StringComparison.Ordinal);
    }

    [ProtoContract]
    [ProtoInclude(10, typeof(Derived))]
    public class Base
    {
        [ProtoMember(1)] public int Number = 1;
        /// <summary>
        /// Not a member of the contract, so it doesn't travel: a copy's list holds just what the
        /// copy heard itself.
        /// </summary>
        public List<string> Heard { get; } = [];

        [ProtoBeforeSerialization] private void Before(SerializationContext context) => Heard.Add($"base before {context.Context}");
        [ProtoAfterSerialization] private void After() => Heard.Add("base after");
        [OnDeserializing] private void Reading(StreamingContext context) => Heard.Add("base reading");
        [OnDeserialized] private void Read(StreamingContext context) => Heard.Add("base read");
    }

    [ProtoContract]
    public sealed class Derived : Base
    {
        [ProtoBeforeSerialization] private void Before() => Heard.Add("derived before");
        [ProtoAfterSerialization] private void After() => Heard.Add("derived after");
        [ProtoBeforeDeserialization] private void Reading(Type type) => Heard.Add($"derived reading {type.Name}");
        [ProtoAfterDeserialization] private void Read() => Heard.Add("derived read");
    }

    [ProtoContract]
    public sealed class Wrong
    {
        [ProtoBeforeSerialization] public static string Before(int number) => $"{number}";
        [ProtoAfterSerialization] public string After(int number) => $"{number}";
    }

    [ProtoContract]
    public sealed class Twice
    {
        [ProtoAfterSerialization] public void One() { }
        [OnSerialized] public void Two(StreamingContext context) { }
    }
}
