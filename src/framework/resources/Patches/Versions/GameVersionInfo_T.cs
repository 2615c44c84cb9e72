namespace Corvane.ResourceManager;

/// <summary>An entry of <see cref="GameVersions_T"/>.</summary>
public sealed class GameVersionInfo_T : VersionRecord<Patches_T>;
