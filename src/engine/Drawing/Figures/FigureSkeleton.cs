/*
 * Holds the measures that persons share and turns them, with a pose, into the places of their
 * joints. FigureBones settles the lengths once for each person; FigureJoints is worked out anew
 * from them for each pose. It builds the legs downwards from hips at height 0, lifts them onto the
 * ground, and only then builds the upper body on the lifted hips.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>What all persons have in common, as it is stored, beside some notes for those who draw.</summary>
[JsonUnmappedMemberHandling(JsonUnmappedMemberHandling.Skip)]
internal sealed record FigureSkeleton
{
    public required Dictionary<string, float> Bones { get; set; }
    public required Dictionary<string, JsonElement> Rest { get; set; }
    public Dictionary<string, Bow> Strings { get; set; } = [];
    public Dictionary<string, string> Palette { get; set; } = [];

    /// <summary>A weapon whose limbs bend while the other hand draws its string.</summary>
    internal sealed record Bow
    {
        public required float[][] Limb { get; set; }
        public required float[][] Bent { get; set; }
        public required float[] Rest { get; set; }
        public required float[] Aim { get; set; }
        public string? Load { get; set; }
        [JsonPropertyName("w")] public float Width { get; set; }
        public float Cord { get; set; }
    }
}

/// <summary>Lengths of a person's limbs.</summary>
internal sealed class FigureBones(Dictionary<string, float> common, Dictionary<string, float> own)
{
    public readonly float
        Spine = Of("spine", common, own), Neck = Of("neck", common, own), Head = Of("head", common, own),
        Shoulder = Of("shoulder", common, own), Drop = Of("drop", common, own), Arm = Of("arm", common, own), Fore = Of("fore", common, own),
        Hand = Of("hand", common, own), Hip = Of("hip", common, own), Thigh = Of("thigh", common, own), Shin = Of("shin", common, own),
        Ankle = Of("ankle", common, own);

    /// <summary>
    /// A person's own length wins over the common one. A name that neither list has throws, so the
    /// common list needs each length that some person leaves out.
    /// </summary>
    private static float Of(string name, Dictionary<string, float> common, Dictionary<string, float> own) =>
        own.TryGetValue(name, out var length) ? length : common[name];
}

/// <summary>Where the joints of a person are in a pose, with the lower foot on the ground.</summary>
internal struct FigureJoints
{
    public Vector2 Hips, Chest, Neck, Head;
    public Vector2 ShoulderN, ElbowN, HandN, ShoulderF, ElbowF, HandF;
    public Vector2 HipN, KneeN, AnkleN, HipF, KneeF, AnkleF;

    /// <summary>
    /// Angles are measured from the vertical, not from the limb before: raising ArmN moves the
    /// forearm along without turning it. Channels that weren't set read as 0, which lets limbs hang
    /// straight down.
    /// </summary>
    public FigureJoints(FigureBones bones, FigurePose pose)
    {
        float spine = pose[Channel.Spine], head = pose[Channel.Head], turn = pose[Channel.Turn];
        Vector2 up = Up(spine), side = new(-up.y, up.x);

        Hips = new(pose[Channel.X], 0);
        HipN = Hips - new Vector2(bones.Hip, 0);
        HipF = Hips + new Vector2(bones.Hip * 0.9f, 0);
        KneeN = HipN + Down(pose[Channel.ThighN]) * bones.Thigh;
        KneeF = HipF + Down(pose[Channel.ThighF]) * bones.Thigh;
        AnkleN = KneeN + Down(pose[Channel.ShinN]) * bones.Shin;
        AnkleF = KneeF + Down(pose[Channel.ShinF]) * bones.Shin;

        // With y down, the largest y is the lowest point. Knees count only when kneeling, where
        // they may lie below the ankles and would otherwise sink into the ground.
        var lowest = MathF.Max(AnkleN.y, AnkleF.y);
        if (pose[Channel.Kneel] != 0)
            lowest = MathF.Max(lowest, MathF.Max(KneeN.y, KneeF.y));
        // Puts the lowest joint an ankle's height above the ground, and higher by Y. If it lies at
        // 40 with an ankle of 3, the lift is -43 and it ends at -3; a Y of 10 makes that -13.
        var lift = new Vector2(0, -lowest - bones.Ankle - pose[Channel.Y]);
        Hips += lift;
        HipN += lift;
        HipF += lift;
        KneeN += lift;
        KneeF += lift;
        AnkleN += lift;
        AnkleF += lift;

        // Uses the lifted hips, so it has to follow the lift; the upper body needs none of its
        // own.
        Chest = Hips + up * bones.Spine;
        // The neck leans halfway between spine and head: 20 and 0 give 10.
        Neck = Chest + Up((spine + head) / 2) * bones.Neck;
        Head = Neck + Up(head) * (bones.Head * 0.46f);
        // Turn spreads the shoulders: at 0 both lie in line with the spine, at 1 the near one is a
        // full shoulder's length back and the far one 0.86 of it forward.
        ShoulderN = Chest - side * (bones.Shoulder * turn) - up * bones.Drop;
        ShoulderF = Chest + side * (bones.Shoulder * 0.86f * turn) - up * bones.Drop;
        ElbowN = ShoulderN + Down(pose[Channel.ArmN]) * bones.Arm;
        ElbowF = ShoulderF + Down(pose[Channel.ArmF]) * bones.Arm;
        HandN = ElbowN + Down(pose[Channel.ForeN]) * bones.Fore;
        HandF = ElbowF + Down(pose[Channel.ForeF]) * bones.Fore;
    }

    /// <summary>The direction of a limb: 0 hangs down, 90 points forward.</summary>
    public static Vector2 Down(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return new(sin, cos);
    }

    /// <summary>The direction of spine and head: 0 is upright, above 0 leans forward.</summary>
    public static Vector2 Up(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return new(sin, -cos);
    }
}
