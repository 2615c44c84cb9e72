using YamlDotNet.Core;
using YamlDotNet.Core.Events;
using YamlDotNet.Serialization;
using YamlDotNet.Serialization.EventEmitters;

namespace KXFrameWork.Common;

/// <summary>Skips what a text has and the type hasn't.</summary>
public sealed class YamlToolImpl : SingletonI<YamlToolImpl, IYamlTool>, IYamlTool
{
    // Without quotes the text "null" would come back as none.
    private readonly ISerializer serializer = new SerializerBuilder().WithQuotingNecessaryStrings().Build();
    private readonly IDeserializer deserializer = new DeserializerBuilder().IgnoreUnmatchedProperties().Build();

    public string ToYaml(object? obj) => serializer.Serialize(obj);
    public object? FromYaml(string str, Type type) => deserializer.Deserialize(str, type);
    public void Serialize(TextWriter writer, object? graph) => serializer.Serialize(writer, graph);
    public object? DeSerialize(TextReader reader, Type type) => deserializer.Deserialize(reader, type);
}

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

/// <summary>Lists go down the page, what they hold stays on one line.</summary>
public sealed class FlowEverythingEmitter(IEventEmitter nextEmitter) : ChainedEventEmitter(nextEmitter)
{
    public override void Emit(MappingStartEventInfo eventInfo, IEmitter emitter)
    {
        eventInfo.Style = MappingStyle.Flow;
        base.Emit(eventInfo, emitter);
    }

    public override void Emit(SequenceStartEventInfo eventInfo, IEmitter emitter)
    {
        eventInfo.Style = SequenceStyle.Block;
        base.Emit(eventInfo, emitter);
    }
}
