namespace RV58.Server.Shared;

/// <summary>The game doesn't want its roots checked.</summary>
public sealed class KnowRootSPojoTypes : SingletonI<KnowRootSPojoTypes, IKnowSavableRootTypes>, IKnowSavableRootTypes
{
    public IReadOnlyCollection<Type>? SavableRootTypes => null;

    /// <summary>For programs that play the game, before they use a saveable class.</summary>
    public static void Bind()
    {
        Solo<IKnowSavableRootTypes, KnowRootSPojoTypes>.Bind();
        PSolo<IKnowSavableRootTypes>.Bind(static () => Instance);
    }
}
