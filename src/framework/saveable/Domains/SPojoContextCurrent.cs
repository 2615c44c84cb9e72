namespace KXFrameWork.SPojo;

/// <summary>The classes as the program that was booted knows them.</summary>
public static class SPojoContextCurrent
{
    private static readonly Lazy<SPojoTypeContext> current = new(static () => Dorrin.Context.IsDefault
        ? SPojoTypeContext.Shared
        : new(Dorrin.Context, PSolo<IKnowSavableRootTypes>.I, new(Dorrin.Context.Name)));

    public static SPojoTypeContext I => current.Value;

    /// <summary>For objects that belong to nobody's data.</summary>
    public static SPojoDomain SharedDummy => I.DummyDomain;
}
