namespace KXFrameWork.Common;

public sealed class PBBoostAutoGenFinderCtrl
    : SingletonI<PBBoostAutoGenFinderCtrl, IPBBoostAutoGenFinderCtrl>, IPBBoostAutoGenFinderCtrl
{
    public bool Skip => !KXRuntimeOptions.Has("PBBoostRegisterByReflection", false);
}
