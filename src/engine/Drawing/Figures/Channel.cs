namespace Engine;

/// <summary>What a pose sets, by the names that clips use. N is the side near the viewer, F the far one; angles are degrees.</summary>
internal enum Channel
{
    /// <summary>Forward, and above the ground.</summary>
    X, Y,
    /// <summary>Turns everything around a point so far above the ground.</summary>
    Rot, Pivot,
    Spine, Head, ArmN, ForeN, ArmF, ForeF, ThighN, ShinN, ThighF, ShinF,
    /// <summary>Where a held blade points, and an upright thing.</summary>
    Weapon, Prop,
    /// <summary>Cloth and hair: 0 hangs, 1 streams back.</summary>
    Flow,
    Turn, Kneel,
    /// <summary>How far a bow is drawn.</summary>
    Draw,
    /// <summary>How far the parts of a creature swing, and how fast.</summary>
    Swing, Rate,
    /// <summary>How much of its height a creature floats at.</summary>
    Hover,
}
