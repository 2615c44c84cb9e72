using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>The usual answers, some of which are options.</summary>
public abstract class AbsPBCloneTestSetup
{
    public virtual void Setup() { }
    public virtual object? CreateMember(MemberInfo member) => null;

    public virtual int Round =>
        Mini.DefaultOnException("4", static () => KXRuntimeOptions.ReadOrDefault("PB_FullCloneTestRound.txt", "4")).ToInt32();

    public virtual bool NoDeep => false;
    public virtual bool Silent => !KXRuntimeOptions.Has("PB_FullCloneTestVerbose", false);
}
