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

    public static object? Read(string text, Type type) => reader.Deserialize(text, type);

    public static T? Read<T>(string text) => reader.Deserialize<T>(text);

    /// <summary>A record to a line.</summary>
    public static string WriteLines<T>(IEnumerable<T> records) => writer.Serialize(records);
}
