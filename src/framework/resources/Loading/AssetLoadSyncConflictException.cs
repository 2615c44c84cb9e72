namespace Corvane.ResourceManager;

/// <summary>Something was to be loaded at once that is being loaded beside the frames.</summary>
public sealed class AssetLoadSyncConflictException(string message) : AppCodeBugException(message);
