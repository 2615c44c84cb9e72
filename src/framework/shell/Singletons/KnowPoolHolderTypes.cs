namespace KXFrameWork.Common;

public sealed class KnowPoolHolderTypes : SingletonI<KnowPoolHolderTypes, IKnowPoolHolderType>, IKnowPoolHolderType
{
    public Type PoolHolderType => typeof(PoolHolder);
}
