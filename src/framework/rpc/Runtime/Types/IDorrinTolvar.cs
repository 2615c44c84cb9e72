using System.Reflection;

namespace KXFrameWork.Interface.IOC;

/// <summary>Makes libraries known to the default dispatch context, for services and for types by name.</summary>
public interface IDorrinTolvar : ISolo
{
    void AddAssemblis(string reason, params Assembly?[] asms);
}
