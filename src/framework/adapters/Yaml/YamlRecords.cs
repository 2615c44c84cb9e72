using YamlDotNet.Core;
using YamlDotNet.Serialization;

namespace KXFrameWork.Common;

/// <summary>Authored records. A member that the type hasn't is an error, so that no typing mistake stays unseen.</summary>
public static class YamlRecords
{
    private static readonly IDeserializer reader = new DeserializerBuilder().Build();
    private static readonly ISerializer writer = new SerializerBuilder()
        .ConfigureDefaultValuesHandling(DefaultValuesHandling.OmitNull | DefaultValuesHandling.OmitDefaults)
        .WithEventEmitter(next => new FlowEverythingEmitter(next))
        .Build();

    /// <exception cref="InvalidDataException">It says in which line the text is wrong.</exception>
    public static object? Read(string text, Type type)
    {
        try
        {
            return reader.Deserialize(text, type);
        }
        catch (YamlException e)
        {
            throw new InvalidDataException($"line {e.Start.Line}: {e.GetBaseException().Message}", e);
        }
    }

    public static T? Read<T>(string text) => (T?)Read(text, typeof(T));

    /// <summary>A record to a line.</summary>
    public static string WriteLines<T>(IEnumerable<T> records) => writer.Serialize(records);
}
