/*
 * Gives a mod's deploy root: a path relative to the streaming assets for a streamed mod, otherwise
 * ModAgent's path unchanged.
 */
using MLib.Files;

namespace Corvane.ResourceManager;

public sealed class ModHelperExtern : SingletonI<ModHelperExtern, IModHelper>, IModHelper
{
    public string ABSDeployRoot(string modName, out bool streamed)
    {
        var mod = new ModAgent(modName);
        streamed = mod.IsStreamed;
        return streamed ? KXEngineEnv.StreamingAssetsPath.GetRelativePath(mod.ABSDeployRoot) : mod.ABSDeployRoot;
    }
}
