namespace Scripts.GameMap;

/// <summary>What texts with variables of the story are filled from.</summary>
public sealed class FakeRuntimeData : KXSingleton<FakeRuntimeData>
{
    public List<HeroInstance> Roles { get; } = [];
    public Dictionary<string, string> Flags { get; } = [];
}
