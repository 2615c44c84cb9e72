/*
 * Passes false for loadFromABAlways to ResourceLoaderAutoRestore and adds nothing else.
 */
namespace Corvane.ResourceManager;

public sealed class ForceLoadFromFileSys_ThenRestore() : ResourceLoaderAutoRestore(loadFromABAlways: false);
