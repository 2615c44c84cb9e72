/*
 * Draws the cloth of a figure: loads on the back, cape, torso, skirts, collar and belt. Each
 * method reads the joints, pose, look and robe that the figure shares, builds an outline from them
 * and hands it to the pen. Later shapes cover earlier ones, so fills come first, then shades, then
 * lines. Raw y grows downward with the ground near 0, whereas the offsets given to At and Sharp
 * count upward from a joint; larger x is the front. SkirtPanel and LongSkirt also give Motif four
 * corners of their cloth to scatter ornaments on.
 */
namespace Engine;

internal sealed partial class FigurePerson
{
    /// <summary>Where ornaments lie on a piece of cloth.</summary>
    private static readonly (float Across, float Down, float Size, float Turn)[] motifs =
        [(0.2f, 0.3f, 0.8f, 10), (0.62f, 0.24f, 0.7f, 70), (0.4f, 0.56f, 1, 140), (0.82f, 0.62f, 0.85f, 30), (0.16f, 0.8f, 0.9f, 200), (0.58f, 0.86f, 1.05f, 260)];

    /// <summary>
    /// Draws the loads whose Over equals the argument, so a call with false and one with true
    /// together draw each load once. A load without a part is skipped.
    /// </summary>
    private void OnTheBack(bool overCape)
    {
        foreach (var load in look.Back)
        {
            if (load.Part is { } part && load.Over == overCape)
                Put(part, joints.Chest + new Vector2(load.X, load.Y), pose[Channel.Spine] + load.Turn, load.Size);
        }
    }

    private void Cape()
    {
        if (robe.Cape is not { } cape)
            return;
        var flow = pose[Channel.Flow];
        Vector2 neck = joints.Chest, hips = joints.Hips;
        // Keeps the hem 3 above the ground however long the cape is: a neck at -50 and a length of
        // 60 would give 10, so -3 is taken.
        var hem = MathF.Min(-3, neck.y + cape.Length);
        // Flow drags the hem backward, from 12 behind the neck at rest to 36 at a flow of 1. The
        // outline also lifts the rear corner by 12 times the flow, so the cape streams out instead
        // of only growing wider.
        var end = neck.x - 12 - flow * 24;
        var outline = pen.Smooth(
            [
                new(neck.x + 7 * Width, neck.y - 1, true), new(neck.x - 8 * Width, neck.y - 1),
                new(Mix(neck.x - 9, end, 0.5f) - 3, Mix(neck.y, hem, 0.5f)), new(end - 6 + Wave(3) * 1.5f, hem - flow * 12, true),
                new(end + 8, hem + 1 - flow * 6), new(hips.x + 6, hem - 2, true), new(hips.x + 6, hips.y),
            ], true, 6);
        pen.Fill(outline, Paint.Cape, Paint.Cape2);
        pen.Stroke(outline, 1.1f, Paint.Line, isClosed: true);
    }

    /// <summary>
    /// The outline runs down the back from the neck and up again along the front. The belly is
    /// added to front points only, in full near the hips and by 0.3 below the chest: a belly of 5
    /// pushes these out by 5 and 1.5.
    /// </summary>
    private void Torso()
    {
        float shoulder = bones.Shoulder * Width, waist = Waist, belly = look.Belly;
        Vector2 chest = joints.Chest, hips = joints.Hips;
        var outline = pen.Smooth(
            [
                Sharp(chest, -2.8f, 2), At(chest, -shoulder - 1.6f, -0.6f), At(chest, -shoulder - 1.2f, -6), At(hips, -waist, 4),
                Sharp(hips, -waist - 0.4f, -2), Sharp(hips, waist + belly * 0.4f, -2), At(hips, waist + belly, 5),
                At(chest, shoulder + 0.6f + belly * 0.3f, -7), At(chest, shoulder + 0.9f, -1), Sharp(chest, 3, 2),
            ], true, 5);
        pen.Fill(outline, Paint.Top, Paint.Top2);
        if (pen.Fine >= 2)
        {
            var shade = pen.Smooth(
                [
                    Sharp(chest, -shoulder - 0.9f, -1), At(chest, shoulder * -0.5f, -3), At(chest, shoulder * -0.62f, -10),
                    Sharp(hips, waist * -0.5f, 2), Sharp(hips, -waist + 0.2f, 0), Sharp(chest, -shoulder - 0.6f, -7),
                ], true, 4);
            pen.Fill(shade, Paint.Line, alpha: 0.14f);
        }
        // Comes after the shade, whose edge would otherwise dim the outline.
        pen.Stroke(outline, 1.1f, Paint.Line, isClosed: true);
        var fold = pen.Smooth([At(chest, shoulder * -0.62f, -6), At(chest, shoulder * -0.34f, -11), At(hips, waist * -0.42f, 5)], false, 4);
        pen.Stroke(fold, 0.85f, Paint.Fold, alpha: 0.5f);
        fold = pen.Smooth([At(chest, shoulder * 0.86f, -5), At(chest, shoulder * 0.6f, -10), At(hips, waist * 0.62f + belly * 0.5f, 6)], false, 4);
        pen.Stroke(fold, 0.8f, Paint.Fold, alpha: 0.45f);
    }

    /// <summary>One half of a divided skirt: it follows a thigh.</summary>
    private void SkirtPanel(bool near)
    {
        var flow = pose[Channel.Flow];
        Vector2 hip = near ? joints.HipN : joints.HipF, knee = near ? joints.KneeN : joints.KneeF, hips = joints.Hips;
        var thigh = (knee - hip).Normalized;
        // The cloth follows the thigh only in part and flow pulls it back. A level thigh (1, 0)
        // without flow gives (0.62, 0.4), so the panel hangs below the leg. The floor of 0.15
        // keeps it falling even when the knee is lifted above the hip.
        var fall = new Vector2(thigh.x * 0.62f - flow * 0.38f, MathF.Max(0.15f, thigh.y * 0.6f + 0.4f)).Normalized;
        var end = hip + fall * robe.Length;
        // The far half is 2 radians ahead, so the two halves don't sway in step.
        var wave = MathF.Sin(pose.Time * 4 + (near ? 0 : 2)) * 0.7f;
        // At a right angle to the fall and toward the front: cloth that falls straight down, (0,
        // 1), gives (1, 0). With a flare of 4 the hem then reaches 7.2 back and 6.2 forward from
        // its middle.
        var across = new Vector2(fall.y, -fall.x);
        var flare = robe.Flare ?? 4;
        var breadth = (bones.Hip + 3.6f) * Width;

        // The near half covers the back and the far half the front. They overlap from 1 behind the
        // hips to 2.5 before them, so no gap opens at the waist.
        Vector2 back = near ? new(hips.x - breadth, hips.y - 3) : new(hips.x - 1, hips.y - 3);
        Vector2 front = near ? new(hips.x + 2.5f, hips.y - 3) : new(hips.x + breadth * 0.95f, hips.y - 3);
        Vector2 low = new(end.x + wave, end.y + 1.4f), sway = new(wave, 0);
        Vector2 backHem = end - across * (flare + 3.2f) + sway, frontHem = end + across * (flare + 2.2f) + sway;
        Knot backCorner = new(backHem.x, backHem.y, true), frontCorner = new(frontHem.x, frontHem.y, true);
        var outline = pen.Smooth(
            [
                new(back.x, back.y, true), new(Mix(back.x, backHem.x, 0.5f) - 0.8f, Mix(back.y, backHem.y, 0.5f)), backCorner, low, frontCorner,
                new(Mix(front.x, frontHem.x, 0.5f) + 0.6f, Mix(front.y, frontHem.y, 0.5f)), new(front.x, front.y, true),
            ], true, 5);
        pen.Fill(outline, near ? Paint.Robe : Paint.RobeFar, near ? Paint.Robe2 : Paint.RobeFar);
        Motif(back, front, backHem, frontHem);
        if (pen.Fine >= 2)
            pen.Fill([back, Mix(back, front, 0.3f), Mix(backHem, frontHem, 0.16f), backHem], Paint.Line, alpha: 0.13f);
        pen.Stroke(outline, 1.1f, Paint.Line, isClosed: true);
        // Uses the same three hem points as the outline, so the trim stays on the edge when the
        // cloth sways.
        pen.Stroke(pen.Smooth([backCorner, low, frontCorner], false, 5), 2.2f, near ? Paint.Trim : Paint.TrimFar, taper: 0.02f);
        if (!near)
            return;
        Fold(0.3f, -0.5f, 0.72f);
        Fold(0.58f, 0.1f, 0.84f);
        Fold(0.82f, 0.55f, 0.6f);

        // Draws a straight crease from a share of the waist toward a point on the hem line. A
        // negative "to" leans to the back: -0.5 with a flare of 4 aims 3.2 behind the middle.
        // "length" is the share of that way drawn, so creases stop short of the hem.
        void Fold(float from, float to, float length)
        {
            var start = Mix(back, front, from);
            pen.Stroke([start, Mix(start, end + across * (flare * to * 1.6f), length)], 0.85f, Paint.Fold, alpha: 0.6f);
        }
    }

    private void LongSkirt()
    {
        Vector2 hips = joints.Hips;
        // Negative flow counts as zero here: the skirt streams backward only.
        float waist = Waist, belly = look.Belly, flare = robe.Flare ?? 6, stream = MathF.Max(0, pose[Channel.Flow]), wave = MathF.Sin(pose.Time * 3.6f) * 0.8f;
        float hem = MathF.Min(hips.y + robe.Length, -2), middle = Mix(hips.y, hem, 0.5f);
        // A point on each shin, 60% of the way from knee to ankle: a knee at 10 and an ankle at 20
        // give 16.
        float shinN = joints.AnkleN.x * 0.6f + joints.KneeN.x * 0.4f, shinF = joints.AnkleF.x * 0.6f + joints.KneeF.x * 0.4f;
        // The foremost and rearmost of both knees and shins set the width of the hem, so a stride
        // spreads the cloth around both legs, whichever leads.
        var front = MathF.Max(MathF.Max(joints.KneeN.x, joints.KneeF.x), MathF.Max(shinN, shinF)) + flare;
        var back = MathF.Min(MathF.Min(joints.KneeN.x, joints.KneeF.x), MathF.Min(shinN, shinF)) - flare - stream * 9;

        Vector2 left = new(back + wave, hem - stream * 4), right = new(front + wave * 0.5f, hem - 1);
        Vector2 lowLeft = new(Mix(back, front, 0.33f), hem + 1.6f), lowRight = new(Mix(back, front, 0.66f), hem + 0.6f);
        var outline = pen.Smooth(
            [
                Sharp(hips, -waist, 1), new(Mix(hips.x - waist, back, 0.45f) - 1.2f, middle), new(left.x, left.y, true), lowLeft, lowRight,
                new(right.x, right.y, true), new(Mix(hips.x + waist, front, 0.55f) + 1, middle), Sharp(hips, waist + belly * 0.4f, 1),
            ], true, 6);
        pen.Fill(outline, Paint.Robe, Paint.Robe2);
        Motif(At(hips, -waist, 0), At(hips, waist, 0), new(back, hem), new(front, hem));
        if (pen.Fine >= 2)
        {
            var shade = pen.Smooth(
                [
                    Sharp(hips, -waist, 0), new(hips.x - waist * 0.3f, hips.y, true), new(Mix(back, front, 0.2f), hem, true), new(back + wave, hem - 1, true),
                ], true, 4);
            pen.Fill(shade, Paint.Line, alpha: 0.12f);
        }
        pen.Stroke(outline, 1.1f, Paint.Line, isClosed: true);
        pen.Stroke(pen.Smooth([left, lowLeft, lowRight, right], false, 6), 2.6f, Paint.Trim, taper: 0.02f);
        Fold(0.28f);
        Fold(0.5f);
        Fold(0.74f);

        // Keeps the same share t from back to front at the waist, at middle height and at the hem,
        // so the creases spread with the skirt and don't cross. At the waist they are drawn in to
        // 80%.
        void Fold(float t)
        {
            var knee = Mix(Mix(hips.x - waist, back, 0.5f), Mix(hips.x + waist, front, 0.5f), t);
            var fold = pen.Smooth([new(hips.x + Mix(-waist, waist, t) * 0.8f, hips.y + 3), new(knee, middle), new(Mix(back, front, t), hem - 1)], false, 5);
            pen.Stroke(fold, 0.9f, Paint.Fold, alpha: 0.75f);
        }
    }

    private void ShortSkirt()
    {
        Vector2 hips = joints.Hips;
        float waist = Waist, flare = robe.Flare ?? 3, hem = hips.y + robe.Length;
        // The back edge follows the near thigh and the front edge the far one, but only when it
        // swings outward. With a flare of 3 and a width of 1, a hip at -3 and a knee at -13 give
        // -11 and then -17.2; with the knee forward the hip holds and it is -9.2.
        var back = MathF.Min(joints.HipN.x, Mix(joints.HipN.x, joints.KneeN.x, 0.8f)) - flare - 3.2f * Width - MathF.Max(0, pose[Channel.Flow]) * 4;
        var front = MathF.Max(joints.HipF.x, Mix(joints.HipF.x, joints.KneeF.x, 0.8f)) + flare + 2.6f * Width;
        Vector2 left = new(back, hem), low = new(Mix(back, front, 0.5f), hem + 1.6f), right = new(front, hem - 0.6f);
        var outline = pen.Smooth(
            [Sharp(hips, -waist, 1), new(left.x, left.y, true), low, new(right.x, right.y, true), Sharp(hips, waist + look.Belly * 0.4f, 1)], true, 5);
        pen.Fill(outline, Paint.Robe, Paint.Robe2);
        pen.Stroke(outline, 1.1f, Paint.Line, isClosed: true);
        pen.Stroke(pen.Smooth([left, low, right], false, 5), 2, Paint.Trim, taper: 0.02f);
        pen.Stroke([new(hips.x, hips.y + 2), new(Mix(back, front, 0.45f), hem - 1)], 0.9f, Paint.Fold, alpha: 0.75f);
    }

    /// <summary>Two crossed bands, the near one on top, the shade of the head, and what is worn on the chest.</summary>
    private void Collar()
    {
        Vector2 chest = joints.Chest, hips = joints.Hips;
        float waist = Waist, belly = look.Belly * 0.8f;
        // "none" leaves out the bands alone: the shade and the chest piece below are still drawn.
        if (robe.Collar != "none")
        {
            pen.Fill([At(chest, -2.2f, 2.6f), At(chest, 3, 2.6f), At(chest, 2.4f, -3), At(chest, 0.8f, -6)], Paint.Inner);
            pen.Stroke([At(chest, 3.4f, 2.6f), At(chest, 2.7f, -2.2f), At(chest, 1.2f, -5.2f)], 2.6f, Paint.Trim, taper: 0.01f);
            // Ends at the hips rather than the chest, so the band stretches along when the torso
            // bends, and the belly pushes it out.
            var band = pen.Smooth([At(chest, -3, 2.6f), At(chest, -1, -2.4f), At(chest, 4, -9), At(hips, waist * 0.8f + belly, 6)], false, 5);
            pen.Stroke(band, 3, Paint.Trim, taper: 0.01f);
            var edge = pen.Smooth([At(chest, -4.2f, 2.2f), At(chest, -2.4f, -2.6f), At(chest, 2.7f, -9.6f), At(hips, waist * 0.6f + belly, 5.6f)], false, 5);
            pen.Stroke(edge, 0.8f, Paint.Line, taper: 0.1f);
        }
        var shade = pen.Smooth([At(chest, -7 * Width, 1.6f), At(chest, 6.4f * Width, 1.6f), At(chest, 4.6f * Width, -3.6f), At(chest, -4.6f * Width, -4.4f)], true, 4);
        pen.Fill(shade, Paint.Line, alpha: 0.2f);
        if (look.Chest is not null)
            Put(look.Chest, chest, pose[Channel.Spine], Width);
    }

    private void Belt()
    {
        var hips = joints.Hips;
        float waist = Waist, belly = look.Belly;
        // The shade that the belt casts on the skirt. It starts at 0, above the lower edge of the
        // belt at -0.8, so the belt painted next hides the seam.
        pen.Fill(
            [
                At(hips, -waist - 0.6f, 0), At(hips, waist + 0.6f + belly * 0.5f, 0), At(hips, waist + 0.6f, -4.6f), At(hips, 0, -3.8f),
                At(hips, -waist - 0.8f, -5),
            ], Paint.Line, alpha: 0.2f);
        ReadOnlySpan<Vector2> belt =
            [
                At(hips, -waist - 0.7f, 3.4f), At(hips, waist + 0.7f + belly * 0.75f, 3.4f), At(hips, waist + 0.9f + belly * 0.5f, -0.8f),
                At(hips, -waist - 0.9f, -0.8f),
            ];
        pen.Fill(belt, Paint.Belt);
        if (pen.Fine >= 2)
        {
            pen.Stroke([At(hips, -waist - 0.6f, 2.4f), At(hips, waist + 0.6f + belly * 0.7f, 2.4f)], 0.5f, Paint.Accent, alpha: 0.9f, taper: 0.02f);
            pen.Stroke([At(hips, -waist - 0.7f, 0.3f), At(hips, waist + 0.8f + belly * 0.55f, 0.3f)], 0.5f, Paint.Accent, alpha: 0.9f, taper: 0.02f);
        }
        pen.Stroke(belt, 1, Paint.Line, isClosed: true);

        if (sashes.Length > 0)
        {
            var knot = At(hips, robe.SashX, 1);
            // Sashes start 1.6 apart, and two of them lie evenly at -0.8 and 0.8 around the knot.
            // The knot is drawn after them to cover their upper ends.
            for (var i = 0; i < sashes.Length; i++)
                sashes[i].Draw(pen, pose, knot + new Vector2(i * 1.6f - 0.8f, 0));
            Put("knot", knot, 0, 1, steps: 5);
        }
        // Turns with only 0.4 of the spine, as a hanging thing would, and swings with the flow: a
        // spine of 20 degrees and a flow of 0.5 give 8 - 4 = 4 degrees, plus its own turn.
        if (look.Waist is { Part: { } part } hanging)
            Put(part, At(hips, hanging.X, hanging.Y), pose[Channel.Spine] * 0.4f - pose[Channel.Flow] * 8 + hanging.Turn, hanging.Size);
    }

    /// <summary>Ornaments scattered over a piece of cloth, for big pictures only.</summary>
    private void Motif(Vector2 upperBack, Vector2 upperFront, Vector2 lowerBack, Vector2 lowerFront)
    {
        if (pen.Fine < 2 || look.Motif is null)
            return;
        foreach (var (across, down, size, turn) in motifs)
        {
            // Goes along the upper and the lower edge by the same share, then down between the two
            // points, so ornaments keep their place on the cloth as its corners move.
            var at = Mix(Mix(upperBack, upperFront, across), Mix(lowerBack, lowerFront, across), down);
            // Move changes the matrix of the pen and gives back the earlier one. Without putting
            // that back, each ornament would be placed relative to the last, and so would all that
            // is drawn later.
            var before = pen.Move(at.x, at.y, turn, size);
            pen.Part(Data.Part("motif", look.Motif));
            pen.Matrix = before;
        }
    }

    /// <summary>
    /// Swings between -1 and 1; the pace is in radians per unit of pose time, so a pace of 3
    /// repeats after about 2.1.
    /// </summary>
    private float Wave(float pace) => MathF.Sin(pose.Time * pace);
}
