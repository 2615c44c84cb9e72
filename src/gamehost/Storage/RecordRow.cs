namespace GameHost.Storage;

/// <summary>A record as it is written.</summary>
public sealed record RecordRow(string Kind, string Id, string Value);
