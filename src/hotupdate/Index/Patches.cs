/*
 * Fixes the entry type of the generic bundle to Patch.
 */
using Corvane.ResourceManager;

namespace Booter;

public sealed class Patches : BundleRecord<Patch>;
