/*
 * Gives Patches_T a concrete entry class, as FileRecord is abstract.
 */
namespace Corvane.ResourceManager;

public sealed class Patch_T : FileRecord;
