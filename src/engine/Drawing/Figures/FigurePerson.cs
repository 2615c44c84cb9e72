/*
 * Draws one jointed person back to front: each piece covers what was drawn before it, so the order
 * of calls in Draw decides what lies in front. The constructor prepares bones, head, held things
 * and ribbons once, and Sample lays the way the hands carry things over certain clips. Draw then
 * stores the pen and the pose, works out the joints and the directions along and across the spine,
 * and only then draws the pieces. At, Sharp and Put rely on those stored values.
 */
namespace Engine;

/// <summary>
/// A person of jointed pieces and soft cloth. N is the side near the viewer, F the far one; x points where the person
/// looks, y down, and the feet stand on the origin.
/// </summary>
internal sealed partial class FigurePerson : FigureBody
{
    private readonly FigureCharacter look;
    private readonly FigureCharacter.Clothes robe;
    private readonly FigureBones bones;
    private readonly FigureHead head;
    private readonly FigureHeld weapon, offhand;
    private readonly FigureRibbon[] flags, tails, sashes;
    private readonly FigureRibbon? scarf;
    private readonly int boot;

    /// <summary>How the hands hold what they carry, in the clips that know nothing of it.</summary>
    private readonly FigurePose carrying = new() { Face = "", Mouth = "" };

    /// <summary>
    /// Draw sets these before the first piece, and they hold for that drawing alone. Two threads
    /// can't draw the same person at once, since they would overwrite each other's pen and pose.
    /// </summary>
    private FigurePen pen = null!;
    private FigurePose pose = null!;
    private FigureJoints joints;
    private Vector2 side, up;

    public FigurePerson(FigureData data, FigureCharacter look) : base(data)
    {
        (this.look, robe) = (look, look.Robe);
        bones = new(data.Skeleton.Bones, look.Bones);
        head = new(data, look.Head);
        weapon = new(data, look.Weapon, look.WeaponScale, look.WeaponUpright ? Channel.Prop : Channel.Weapon, look.Arrow);
        offhand = new(data, look.Offhand, look.OffhandScale, look.OffhandUpright ? Channel.Prop : Channel.Weapon, look.Arrow);
        boot = Paint.Of(robe.Boot);
        flags = [.. look.Flag.Select(flag => new FigureRibbon(flag))];
        tails = [.. look.Tail.Select(tail => new FigureRibbon(tail, usualBelly: 1.2f))];
        // The second sash is shorter and has another phase, so the two don't wave as one: a length
        // of 20 gives sashes of 20 and 15.6. A length of 0 means none.
        sashes = robe.Sash == 0 ? [] :
            [
                new(new() { Length = robe.Sash, Width = 1.1f, EndWidth = 1.9f, Color = "accent", Wave = 0.8f, Belly = 0.1f }),
                new(new() { Length = robe.Sash * 0.78f, Width = 1.1f, EndWidth = 1.9f, Color = "accent2", Wave = 0.8f, Belly = 0.1f, Phase = 1.1f }),
            ];
        scarf = robe.Scarf == 0 ? null : new(new()
        {
            Length = robe.Scarf, Width = 1.6f, EndWidth = 2.6f, Color = "accent", Color2 = "accent2", Angle = -20, Wind = 0.25f, Belly = 0.5f,
        });
        // Comes after the ribbons, whose fields ask Paint for numbers. Mix makes one entry for
        // each number known so far, so a name first met later would lie past the end of the array.
        Colors = Paint.Mix(data.Skeleton.Palette, look.Colors);
        // Channels that aren't named here stay NaN, and Take skips those. That way a carried
        // weapon can move an arm and leave the legs to the clip.
        foreach (var (channel, value) in look.Carry?.Pose ?? [])
            carrying.Set(channel, value);
    }

    public override float Scale => look.Scale;
    public override Color[] Colors { get; }

    private float Width => look.Width;

    /// <summary>Half of the breadth at the belt.</summary>
    private float Waist => robe.Waist * Width;

    public override FigureClip? Clip(string name) => Data.Clip(look.Clips.GetValueOrDefault(name, name));

    public override void Sample(FigureClip clip, float time, FigurePose into)
    {
        base.Sample(clip, time, into);
        // Follows the base's sampling, since Take writes over what is already in the pose.
        if (look.Carry is { } carry && Array.IndexOf(carry.Clips, clip.Clip.Name) >= 0)
            into.Take(carrying);
    }

    public override void Draw(FigurePen with, FigurePose how, bool stowsBlades)
    {
        (pen, pose) = (with, how);
        pen.Begin(look.Line);
        // Turning about a point takes two moves: to the pivot with the turn, then back without it.
        // The pivot is negated because y points down. The matrix stays for the whole figure, so
        // the joints themselves know nothing of Rot.
        if (pose[Channel.Rot] is var turn && turn != 0)
        {
            pen.Move(pose[Channel.X], -pose.Pivot, turn);
            pen.Move(-pose[Channel.X], pose.Pivot);
        }
        joints = new(bones, pose);
        up = FigureJoints.Up(pose[Channel.Spine]);
        // Up turned by a quarter, towards the front: upright, up is (0, -1) and side is (1, 0).
        side = new(-up.y, up.x);

        OnTheBack(overCape: false);
        // A flag's place has y down while At counts upwards, hence the minus.
        foreach (var flag in flags)
            flag.Draw(pen, pose, At(joints.Chest, flag.Place.x, -flag.Place.y));
        Cape();
        OnTheBack(overCape: true);
        if (look.WeaponBehind)
            Hold(weapon, near: true, stowsBlades);
        // Places of tails are in hundredths of the head's length, the scale the head is drawn at.
        // With a head of 20, a place of 50 lies 10 from the joint. The offset doesn't turn with
        // the head.
        foreach (var tail in tails)
            tail.Draw(pen, pose, joints.Head + tail.Place * (bones.Head / 100));

        Arm(joints.ShoulderF, joints.ElbowF, joints.HandF, near: false);
        Hold(offhand, near: false, stowsBlades);
        Leg(joints.HipF, joints.KneeF, joints.AnkleF, pose[Channel.ShinF], near: false);
        // A split skirt has a panel on either side of the near leg: this one is covered by that
        // leg, the other covers it.
        if (robe.Skirt == "split")
            SkirtPanel(near: false);
        Leg(joints.HipN, joints.KneeN, joints.AnkleN, pose[Channel.ShinN], near: true);

        Torso();
        switch (robe.Skirt)
        {
            case "long": LongSkirt(); break;
            case "split": SkirtPanel(near: true); break;
            case "short": ShortSkirt(); break;
        }
        Collar();
        Belt();

        pen.Limb([joints.Chest - up, joints.Neck, Mix(joints.Neck, joints.Head, 0.4f)], [2.5f * Width, 2.3f * Width, 2.3f * Width], Paint.Skin2, line: 0.7f);
        scarf?.Draw(pen, pose, At(joints.Chest, -2, 2.4f));
        head.Draw(pen, pose, joints.Head, bones.Head / 100, look.Line);
        // Drawn after the scarf's ribbon, so that this piece covers the end where the ribbon
        // starts.
        if (scarf is not null || robe.Neck is not null)
            Put(robe.Neck ?? "scarf", joints.Chest, pose[Channel.Spine], Width);

        // Before the near arm, so that the arm covers the grip.
        if (!look.WeaponOver && !look.WeaponBehind)
            Hold(weapon, near: true, stowsBlades);
        weapon.DrawString(pen);
        offhand.DrawString(pen);
        Arm(joints.ShoulderN, joints.ElbowN, joints.HandN, near: true);
        // Arm angles grow the opposite way to the spine's, hence the minus. The piece follows only
        // about a third of the swing: an arm at 90 turns it by -31.5.
        if (look.Shoulder is not null)
            Put(look.Shoulder, joints.ShoulderN, pose[Channel.ArmN] * -0.35f, Width);
        if (look.WeaponOver)
        {
            Hold(weapon, near: true, stowsBlades);
            weapon.DrawString(pen);
            // The weapon was just drawn over the arm, so the hand has to come once more to lie on
            // top of the grip.
            Hand(joints.ElbowN, joints.HandN);
        }
    }

    /// <summary>A point beside the spine, so far forward and up from a joint.</summary>
    private Vector2 At(Vector2 joint, float forward, float above) => joint + side * forward + up * above;

    /// <summary>A corner of a piece of cloth, so far forward and up from a joint.</summary>
    private Knot Sharp(Vector2 joint, float forward, float above)
    {
        var at = At(joint, forward, above);
        return new(at.x, at.y, true);
    }

    private static Vector2 Mix(Vector2 a, Vector2 b, float t) => a + (b - a) * t;
    private static float Mix(float a, float b, float t) => a + (b - a) * t;

    private void Put(string part, Vector2 at, float degrees, float size, float steps = 6)
    {
        // Move returns the matrix from before, which must be put back, or all later pieces would
        // be shifted and turned too.
        var before = pen.Move(at.x, at.y, degrees, size);
        pen.Part(Data.Part(part), steps);
        pen.Matrix = before;
    }
}
