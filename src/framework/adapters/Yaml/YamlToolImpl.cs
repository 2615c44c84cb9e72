using YamlDotNet.Serialization;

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
