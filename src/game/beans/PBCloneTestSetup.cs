using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>The game's messages refer to its tables, so these are loaded before the messages are checked.</summary>
public sealed class PBCloneTestSetup : AbsPBCloneTestSetup, IPBCloneTestSetup
{
    private static readonly Assembly tables = typeof(ConfigTable.ConfigTable).Assembly;

    public static PBCloneTestSetup Instance { get; } = new();

    public override void Setup()
    {
        if (!ConfigTable.ConfigTable.IsInited())
            ConfigTable.ConfigTable.InitSync(null);
    }

    /// <summary>What the tables are made of isn't sent to anybody.</summary>
    public bool Skip(Type type) => type.Assembly == tables;
}
