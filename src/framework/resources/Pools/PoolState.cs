namespace Corvane.ResourceManager;

/// <summary>What a copy knows of the pool that it belongs to.</summary>
public sealed class PoolState
{
    public TemplatePool? ThePool { get; internal set; }

    /// <summary>The number of the copy, among those of all pools.</summary>
    public int Seq { get; internal set; }
    public bool FromPool { get; internal set; }

    /// <summary>Null for an object that no pool made.</summary>
    internal static PoolState? Of(SceneObject clone) => HolderOf(clone)?.State as PoolState;

    internal static IPoolHolder? HolderOf(SceneObject clone)
    {
        // Copies come and go all the time: an enumerator would be garbage.
        for (var i = 0; i < clone.Components.Count; i++)
        {
            if (clone.Components[i] is IPoolHolder holder && HolderType.IsInstanceOfType(holder))
                return holder;
        }
        return null;
    }

    internal static Type HolderType
    {
        get
        {
            if (field is not null)
                return field;
            var type = Solo<IKnowPoolHolderType>.One?.PoolHolderType;
            Mini.ThrowNullIf(type, "MW程序编写错误,IKnowPoolHolderType没有注册SOLO");
            Mini.ThrowIfFalse(type.IsAssignableTo(typeof(IPoolHolder)), "MW程序编写错误, {0}不是IKnowPoolHolderType", type);
            return field = type;
        }
    }
}
