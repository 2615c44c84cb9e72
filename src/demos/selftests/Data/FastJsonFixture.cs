/*
 * Serializes samples with System.Text.Json, reads the text back, serializes again and expects the
 * same text. Do picks the source of the type information, DoPerson sends a Person alone, in a
 * list, in a dictionary and in an array, and TestClone does the round trip.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Merrow.Test;

/// <summary>JSON by code that was generated for the types.</summary>
public static partial class FastJsonFixture
{
    /// <param name="register">Takes the generated code first; otherwise what the platform finds by itself.</param>
    /// <param name="includeFooBar">Tries a type without generated code, too.</param>
    public static void Do(bool register, bool includeFooBar)
    {
        var standard = new DefaultJsonTypeInfoResolver();
        // Combine asks its resolvers in order and takes the first answer. Person is answered by
        // PersonFormatter; FooBar, which isn't listed there, gets no answer and falls through to
        // the reflection-based resolver, so the order matters.
        JsonSerializerOptions options = new() { TypeInfoResolver = register ? JsonTypeInfoResolver.Combine(PersonFormatter.Default, standard) : standard };
        DoPerson(options);
        if (includeFooBar)
            TestClone(new FooBar { Foo = 44, Bar = "Merrow" }, options);
        Mini.Success("FastJson测试通过");
    }

    private static void DoPerson(JsonSerializerOptions options)
    {
        Person first = new() { Age = 44, Name = "Merrow" }, second = new() { Age = 42, Name = "Celia" };
        TestClone(first, options);
        TestClone(new List<Person> { first, second }, options);
        TestClone(new Dictionary<string, Person> { ["Male"] = first, ["Famale"] = second }, options);
        TestClone(new[] { first, second }, options);
    }

    private static void TestClone<T>(T t, JsonSerializerOptions options)
    {
        var text = JsonSerializer.Serialize(t, options);
        Mini.Info("{0}", text);
        // Person and FooBar don't override Equals, so two objects can't be compared by content
        // directly; their texts can.
        Check.Equal(text, JsonSerializer.Serialize(JsonSerializer.Deserialize<T>(text, options), options));
    }

    [JsonSerializable(typeof(Person))]
    [JsonSerializable(typeof(List<Person>))]
    [JsonSerializable(typeof(Dictionary<string, Person>))]
    [JsonSerializable(typeof(Person[]))]
    private sealed partial class PersonFormatter : JsonSerializerContext;

    public sealed class Person
    {
        public int Age { get; set; }
        public string? Name { get; set; }
    }

    public sealed class FooBar
    {
        public int Foo { get; set; }
        public string? Bar { get; set; }
    }
}
