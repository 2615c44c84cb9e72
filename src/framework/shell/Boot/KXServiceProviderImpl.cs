/*
 * Hands the framework's assembly registry out as a service: adding, removing, replacing and
 * locking go straight to TolvarContext.Default, and nothing is kept here. CrossPlatform.Link binds
 * it to IKXServiceProvider.
 */
using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>The services of the default dispatch context.</summary>
public sealed class KXServiceProviderImpl : SingletonI<KXServiceProviderImpl, IKXServiceProvider>, IKXServiceProvider
{
    public object SyncObj => TolvarContext.Default.SyncObj;
    public void Add(string reason, params Assembly[] asms) => TolvarContext.Default.AddAssemblies(reason, asms);
    public void Remove(Assembly asm) => TolvarContext.Default.RemoveAssembly(asm);
    public void Replace(string reason, Assembly oldAsm, Assembly newAsm) => TolvarContext.Default.ReplaceAssembly(reason, oldAsm, newAsm);
}
