namespace K7.BattleSystem;

/// <summary>Where the content of battles comes from. The program binds one.</summary>
public interface IBattleAssetSource : ISolo
{
    /// <summary>All files below a folder, by their path there: "RoleAsset/shi_pan.yaml".</summary>
    Task<IReadOnlyList<KeyValuePair<string, string>>> LoadAssetsInFolderAsync(string folder);

    /// <summary>The cells of a field; null when there is no such file.</summary>
    byte[]? LoadField(string key);
}
