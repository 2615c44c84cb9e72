namespace MLib;

/// <summary>The machine as its system describes it. What is unknown stays empty or 0.</summary>
public sealed record DeviceInfo
{
    public string UniqueIdentifier { get; init; } = "";
    public string Name { get; init; } = "";
    public string Model { get; init; } = "";
    public string OperatingSystem { get; init; } = "";
    public string ProcessorType { get; init; } = "";
    public int ProcessorCount { get; init; }
    public int SystemMemoryMB { get; init; }
    public string GraphicsName { get; init; } = "";
    public int GraphicsMemoryMB { get; init; }
}
