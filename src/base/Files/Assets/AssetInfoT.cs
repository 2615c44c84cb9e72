namespace MLib.Files;

/// <summary>An asset file of one component, as <see cref="MetaFileUtils.ReadFromFile"/> reads it.</summary>
public sealed class AssetInfo<T>
{
    public T? Component { get; set; }

    /// <summary>The component, if it is one of these.</summary>
    public TT? GetAs<TT>() where TT : class => Component as TT;
}
