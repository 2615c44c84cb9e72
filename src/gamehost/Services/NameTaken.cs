namespace GameHost.Services;

/// <summary>Whose name it is.</summary>
public sealed record NameTaken(int Uid);
