using System.Reflection;

namespace KXFrameWork.Interface.IOC;

/// <summary>The assemblies whose services can be called from outside.</summary>
public interface IKXServiceProvider
{
    /// <param name="reason">For the log.</param>
    void Add(string reason, params Assembly[] asms);
    void Remove(Assembly asm);
    void Replace(string reason, Assembly oldAsm, Assembly newAsm);

    /// <summary>Locked while they change.</summary>
    object SyncObj { get; }
}
