/*
 * Settles a person's limb lengths once, when the object is made: a length in the person's own
 * table wins, and the common table fills the rest.
 */
namespace Engine;

/// <summary>Lengths of a person's limbs.</summary>
internal sealed class FigureBones(Dictionary<string, float> common, Dictionary<string, float> own)
{
    public readonly float
        Spine = Of("spine", common, own), Neck = Of("neck", common, own), Head = Of("head", common, own),
        Shoulder = Of("shoulder", common, own), Drop = Of("drop", common, own), Arm = Of("arm", common, own), Fore = Of("fore", common, own),
        Hand = Of("hand", common, own), Hip = Of("hip", common, own), Thigh = Of("thigh", common, own), Shin = Of("shin", common, own),
        Ankle = Of("ankle", common, own);

    /// <summary>
    /// The own table may be empty or partial. A name that neither table has throws
    /// KeyNotFoundException.
    /// </summary>
    private static float Of(string name, Dictionary<string, float> common, Dictionary<string, float> own) =>
        own.TryGetValue(name, out var length) ? length : common[name];
}
