namespace Corvane.ResourceManager;

public sealed class KnowHotPatchImpl : SingletonI<KnowHotPatchImpl, IKnowManualHotPatch>, IKnowManualHotPatch
{
    public bool Enabled => HotPatchTestConfig.ManualHotPatchEnabled;
}
