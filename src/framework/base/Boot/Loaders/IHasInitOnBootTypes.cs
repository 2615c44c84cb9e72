namespace KXFrameWork.Interface.IOC;

/// <summary>
/// Lists the classes that boot, which spares a search, if the main module has one under the name
/// KXFrameWork.Common.User.HasInitOnBootTypes.
/// </summary>
public interface IHasInitOnBootTypes
{
    IReadOnlyList<Type>? Types { get; }

    /// <summary>Search nevertheless.</summary>
    bool SearchAssemblies { get; }
}
