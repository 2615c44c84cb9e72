/*
 * Checks which types ParseableSerializer.TryCreate takes, a null result meaning refusal: IPAddress
 * is accepted, while a struct without a text of its own, a class whose Parse returns its base
 * type, and Uri are not.
 */
using System.Net;

namespace Serialization.Tests.Nodes;

public class ParseableTests
{
    public struct WithoutText
    {
        public static WithoutText Parse(string text) => new();
    }

    public class Derived : Exception
    {
        public static Exception Parse(string text) => new();
    }

    [Theory]
    [InlineData(typeof(IPAddress), true)]
    [InlineData(typeof(WithoutText), false)]    // its text would be the name of its type
    [InlineData(typeof(Derived), false)]        // makes something else
    [InlineData(typeof(Uri), false)]
    public void Are_types_that_read_their_own_texts(Type type, bool parseable) =>
        Assert.Equal(parseable, ParseableSerializer.TryCreate(type) is not null);
}
