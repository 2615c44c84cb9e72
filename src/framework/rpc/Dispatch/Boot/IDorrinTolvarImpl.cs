using System.Reflection;

namespace KXFrameWork.Common;

public sealed class IDorrinTolvarImpl : SingletonI<IDorrinTolvarImpl, IDorrinTolvar>, IDorrinTolvar
{
    public void AddAssemblis(string reason, params Assembly?[] asms) => DorrinTolvarDefault.AddAssemblies(reason, asms);
}
