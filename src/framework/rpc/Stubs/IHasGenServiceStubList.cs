using System.Reflection;

namespace KXFrameWork.Rpc;

/// <summary>What calls are generated for.</summary>
public interface IHasGenServiceStubList
{
    IEnumerable<Assembly> Asms { get; }

    /// <summary>Whether a method is left out.</summary>
    bool NeedSkip(MethodInfo method);
}
