namespace KXProtoBuf;

/// <summary>Writes one message for one type model.</summary>
public sealed partial class ProtoWriter;
