namespace Corvane.ResourceManager.Impl;

public static class KXAddressableUtils
{
    /// <summary>The assets of mods that a catalog lists, without parts of assets.</summary>
    public static List<string> LoadKeys(string catalog) =>
        [.. KXJsonFacade.FromJson<AddressableCatalogFake>(catalog)?.m_Keys?.Where(static key => key.StartsWithG(ModPathHelper.AllModAssetKeyRoot) && !key.EndsWith(']')) ?? []];

    /// <summary>What is of interest in a catalog.</summary>
    public sealed class AddressableCatalogFake
    {
        public List<string>? m_Keys { get; set; }
    }
}
