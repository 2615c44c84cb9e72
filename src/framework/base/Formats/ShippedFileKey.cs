namespace KXFrameWork.Common;

/// <summary>The key of the files that the program is shipped with. Who packs them and who loads them have to have the same.</summary>
/// <param name="key">From a setting; blank while nobody ships anything.</param>
public sealed class ShippedFileKey(string? key) : IHasTDESLocalKey
{
    public string Key => key.Visible() ? key : "development";
}
