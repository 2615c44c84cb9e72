namespace KXFrameWork.Interface.IOC;

/// <summary>The main module's class KXFrameWork.Common.User.HasInitOnBootTypes can be one, which spares the boot a search.</summary>
public interface IHasInitOnBootTypes
{
    IReadOnlyList<Type>? Types { get; }

    /// <summary>Search nevertheless.</summary>
    bool SearchAssemblies { get; }
}
