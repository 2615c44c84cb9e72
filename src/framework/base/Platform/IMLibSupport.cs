using System.Reflection;

namespace MLib;

/// <summary>What differs between an engine and a console program. Null means not known yet: ask again later.</summary>
public interface IMLibSupport
{
    /// <summary>What <see cref="DeviceIdLong"/> says when the system refuses to tell; it names no device.</summary>
    const string DeviceIdLongDefault = "CANNOTGET.deviceUniqueIdentifier";

    /// <summary>The module that holds the program's own code.</summary>
    Assembly? MainAssembly { get; }

    string? DeviceIdLong { get; }
    string? DeviceSimpleInfo { get; }

    /// <summary>The folder that the framework may write to.</summary>
    string? ProjectRoot { get; }

    string? TempRoot { get; }

    /// <summary>Who runs the program, for logs.</summary>
    string GetSysUser();
}
