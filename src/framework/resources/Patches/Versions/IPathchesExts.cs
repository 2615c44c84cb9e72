/*
 * Tells whether a bundle, which may be null, lacks files.
 */
using System.Diagnostics.CodeAnalysis;

namespace Corvane.ResourceManager;

public static class IPathchesExts
{
    public static bool NoPatch([NotNullWhen(false)] this IPatchBundle? bundle) => bundle?.Files is not { Length: > 0 };
}
