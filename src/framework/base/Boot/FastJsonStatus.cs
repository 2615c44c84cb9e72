namespace KXFrameWork.Common;

public static class FastJsonStatus
{
    public static bool Configured { get; internal set; }

    /// <summary>The program brings no generated resolvers, which the serializer needs.</summary>
    public static bool Disabled =>
        Solo<IKnowFastJsonGeneratedResolvers>.One?.FastJsonGeneratedResolvers is not { Count: > 0 };
}
