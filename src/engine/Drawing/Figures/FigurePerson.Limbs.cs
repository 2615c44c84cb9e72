/*
 * Draws the arms, legs and hands, and what the hands hold, between joints that are already placed.
 * Arm tells wide, bare and all other sleeves apart and leaves a wide one wholly to WideSleeve;
 * either way Hand is called once, turned along the forearm. Later shapes cover earlier ones, so
 * the order of calls decides what seems to lie inside a sleeve or boot. The near flag mostly picks
 * the colours, and far limbs are often filled with one flat colour.
 */
namespace Engine;

internal sealed partial class FigurePerson
{
    /// <summary>
    /// The hand that holds comes first and the other after it, so both are known to the thing
    /// whichever side carries it.
    /// </summary>
    private void Hold(FigureHeld thing, bool near, bool stowsBlades)
    {
        if (near)
            thing.Draw(pen, pose, joints.ElbowN, joints.HandN, joints.HandF, stowsBlades);
        else
            thing.Draw(pen, pose, joints.ElbowF, joints.HandF, joints.HandN, stowsBlades);
    }

    /// <summary>
    /// The part is turned in degrees from the x axis. As y grows downward, a forearm hanging
    /// straight down gives 90.
    /// </summary>
    private void Hand(Vector2 elbow, Vector2 hand)
    {
        var way = hand - elbow;
        Put("hand", hand, MathF.Atan2(way.y, way.x) * 180 / MathF.PI, bones.Hand);
    }

    private void Leg(Vector2 hip, Vector2 knee, Vector2 ankle, float shin, bool near)
    {
        var half = robe.Legs * Width;
        pen.Limb(
            [hip, Mix(hip, knee, 0.5f), knee, Mix(knee, ankle, 0.55f)], [half * 1.15f, half * 1.1f, half * 0.92f, half * 0.74f],
            near ? Paint.Trousers : Paint.TrousersFar, near ? Paint.Trousers2 : Paint.TrousersFar);
        // The boot begins at 42% of the shin while the trousers reach 55%, and it is wider there,
        // so their ends are tucked in.
        pen.Limb([Mix(knee, ankle, 0.42f), ankle], [half * 0.84f, half * 0.66f], near ? boot : Paint.BootFar);
        // A foot in the air points the way of its shin.
        var lifted = Math.Clamp((-bones.Ankle - ankle.y) / 6, 0, 1);
        // Standing, the ankle is at -bones.Ankle and the foot stays level; 6 higher it takes the
        // full turn. With bones.Ankle at 3, an ankle at -6 gives 0.5, so a shin of -40 turns the
        // foot by 20.
        Put(near ? "foot" : "footFar", ankle, Math.Clamp(-shin, -70, 70) * lifted, 1);
    }

    private void Arm(Vector2 shoulder, Vector2 elbow, Vector2 hand, bool near)
    {
        var half = look.ArmWidth * Width;
        if (robe.Sleeve == "wide")
        {
            // WideSleeve draws the forearm and the hand itself, so nothing may follow here.
            WideSleeve(shoulder, elbow, hand, half, near);
            return;
        }
        int skin = near ? Paint.Skin : Paint.Skin2, sleeve = near ? Paint.Sleeve : Paint.SleeveFar;
        var isBare = robe.Sleeve == "bare";
        if (isBare)
            pen.Limb([shoulder, elbow, hand], [half * 1.1f, half * 0.95f, half * 0.66f], skin);
        pen.Limb([Mix(elbow, hand, 0.08f), hand], [half * 0.8f, half * 0.6f], isBare ? skin : near ? Paint.Bracer : Paint.BracerFar);
        if (isBare)
        {
            pen.Limb([Mix(elbow, hand, 0.45f), Mix(elbow, hand, 0.9f)], [half * 0.86f, half * 0.76f], Paint.Bracer);
        }
        else
        {
            // Painted after the forearm and a little past the elbow, to 12%, so it covers the
            // forearm's start at 8%.
            pen.Limb(
                [shoulder, Mix(shoulder, elbow, 0.6f), Mix(elbow, hand, 0.12f)], [half * 1.15f, half * 1.12f, half * 0.98f],
                sleeve, near ? Paint.Sleeve2 : Paint.SleeveFar);
            Vector2 above = Mix(shoulder, elbow, 0.78f), below = Mix(elbow, hand, 0.06f);
            pen.Stroke(
                [above + new Vector2(half * -0.7f, half * -0.1f), below + new Vector2(half * -0.05f, half * -0.5f), below + new Vector2(half * 0.62f, half * -0.1f)],
                0.8f, Paint.Fold, alpha: 0.6f);
        }
        Hand(elbow, hand);
    }

    /// <summary>A band along the arm whose lower edge falls more and more toward the wrist.</summary>
    private void WideSleeve(Vector2 shoulder, Vector2 elbow, Vector2 hand, float half, bool near)
    {
        var middle = pen.Smooth([shoulder, elbow, Mix(elbow, hand, 0.84f)], false, 6);
        var count = middle.Length;
        // Index i is the same place along the arm in both edges; the folds, the mouth and the hem
        // below rely on it.
        Span<Vector2> upper = pen.Room(count), lower = pen.Room(count);
        var hang = 1 + robe.Drape * 8;
        for (var i = 0; i < count; i++)
        {
            var t = i / (float)(count - 1);
            var aside = FigurePen.Aside(middle, i);
            var fall = new Vector2(
                aside.x * 0.5f - pose[Channel.Flow] * 0.55f + MathF.Sin(pose.Time * 4 + (near ? 0 : 1)) * 0.05f, aside.y * 0.5f + 0.9f).Normalized;
            upper[i] = middle[i] - aside * (half * (1.2f - 0.25f * t));
            // The arm's own thickness fades toward the wrist while the hang grows: at t = 0 it is
            // 1.2 half widths, at 0.25 an eighth of the hang is added, and at 1 only the hang is
            // left.
            lower[i] = middle[i] + aside * (half * (1.2f - 0.25f * t) * (1 - t)) + fall * (hang * MathF.Pow(t, 1.5f));
        }

        Vector2 top = upper[^1], bottom = lower[^1], way = (hand - elbow).Normalized, center = Mix(top, bottom, 0.5f);
        var mouth = pen.Smooth([top, center + way * 2, bottom], false, 4);
        // Runs from bottom to top, against the mouth, so that the two joined make one closed loop
        // that doesn't cross itself.
        var inside = pen.Smooth([bottom, center - way, top], false, 4);
        var opening = pen.Room(mouth.Length + inside.Length);
        mouth.CopyTo(opening);
        inside.CopyTo(opening[mouth.Length..]);
        pen.Fill(opening, near ? Paint.SleeveFar : Paint.Line);
        pen.Stroke(mouth, 0.9f, Paint.Line, taper: 0.05f);
        // Lies over the dark opening but under the sleeve filled later, which hides its start: the
        // arm seems to come out of the cloth.
        pen.Limb([Mix(elbow, hand, 0.6f), hand], [half * 0.62f, half * 0.5f], Paint.Skin, line: 0.8f);
        Hand(elbow, hand);

        // The sleeve is closed by a round cap over the shoulder.
        const int Cap = 5;
        // The order is upper edge forward, lower edge backward, then the cap. Triangulation.Band
        // is given the same counts, so a change here must be made there too.
        var outline = pen.Room(count * 2 + Cap);
        upper.CopyTo(outline);
        for (var i = 0; i < count; i++)
            outline[count + i] = lower[count - 1 - i];
        var back = shoulder - middle[1];
        for (var i = 0; i < Cap; i++)
        {
            // Five points at -66, -33, 0, 33 and 66 degrees around the direction away from the
            // arm. Their radius is the half width of the sleeve at t = 0, so the cap meets both
            // edges.
            var (sin, cos) = MathF.SinCos(MathF.Atan2(back.y, back.x) + (i * 33 - 66) * MathF.PI / 180);
            outline[count * 2 + i] = shoulder + new Vector2(cos, sin) * (half * 1.2f);
        }
        pen.Fill(outline, near ? Paint.Sleeve : Paint.SleeveFar, near ? Paint.Sleeve2 : Paint.SleeveFar, 1, Triangulation.Band(count, 0, Cap));
        if (pen.Fine >= 2)
        {
            foreach (var depth in (ReadOnlySpan<float>)[0.36f, 0.66f])
            {
                // Skips the first quarter and sinks from the upper edge to its full depth: of 12
                // points it takes 9, from index 3, and is at full depth from the seventh on.
                var fold = pen.Room(count - (count >> 2));
                for (var i = 0; i < fold.Length; i++)
                    fold[i] = Mix(upper[i + (count >> 2)], lower[i + (count >> 2)], depth * MathF.Min(1, i / (float)(count >> 1)));
                pen.Stroke(fold, 0.7f, Paint.Fold, alpha: 0.5f);
            }
        }

        // The trim takes about a tenth of the steps, rounded, but at least one, so each side has
        // two points or more: 12 points give an edge at 10, and 25 give 21.
        var edge = count - 1 - Math.Max(1, (int)MathF.Floor(count * 0.1f + 0.5f));
        var hem = pen.Room((count - edge) * 2);
        upper[edge..].CopyTo(hem);
        for (var i = 0; i < count - edge; i++)
            hem[count - edge + i] = lower[count - 1 - i];
        pen.Fill(hem, near ? Paint.Trim : Paint.TrimFar, -1, 1, Triangulation.Band(count - edge));
        pen.Stroke([upper[edge], lower[edge]], 0.7f, Paint.Line, taper: 0.05f);
        pen.Stroke(outline, 1.1f, Paint.Line, isClosed: true);
    }
}
