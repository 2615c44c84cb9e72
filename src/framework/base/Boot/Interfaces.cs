namespace KXFrameWork.Interface.IOC;

public interface IKnowPlayStatus : ISolo
{
    bool Playing { get; }
}

public interface IKnowPlayStatusInEditor : ISolo
{
    bool Playing { get; }
}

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

/// <summary>
/// Runs before anything boots, if the main module has one under the name KXFrameWork.Common.User.HasBeforeInitOnBoot.
/// </summary>
public interface IHasBeforeInitOnBoot
{
    void Do();
}

/// <summary>The serializer behind the fast JSON, which lies above this library.</summary>
public interface IFastJsonEngine : ISolo
{
    /// <summary>Takes the program's generated code, the first that knows a type first.</summary>
    void Configure(IReadOnlyList<object> resolvers);
}

/// <summary>A program that has generated code for the fast JSON serializer says so with this.</summary>
public interface IKnowFastJsonGeneratedResolvers : ISolo
{
    IReadOnlyList<object>? FastJsonGeneratedResolvers { get; }
}

public interface IPBBoostAutoGenFinderCtrl : ISolo
{
    /// <summary>Generated accessors are bound directly; nobody has to search for them.</summary>
    bool Skip { get; }
}
