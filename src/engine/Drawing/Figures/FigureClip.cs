/*
 * Turns a stored motion into a list of complete poses and finds the pose for any moment between
 * them. The constructor starts from the pose at rest and lets each key inherit what the one before
 * it had, so Sample needs to look at two neighbouring keys only. Sample doesn't change the clip;
 * it writes into the pose that the caller hands over.
 */
using System.Text.Json;

namespace Engine;

/// <summary>A motion of figures: poses at certain times, and the way from one to the next.</summary>
internal sealed class FigureClip
{
    private readonly List<Key> keys = [];

    public FigureClip(string name, Stored stored, FigurePose rest)
    {
        Clip = new()
        {
            Name = name, Length = stored.Duration, Loops = stored.Loop,
            Events = [.. stored.Events.Select(static moment => new ClipEvent { Time = moment.T, Name = moment.Name })],
        };
        // A key only says what changes, its pace included.
        var before = new Key(0, "io", rest);
        foreach (var changes in stored.Keys)
        {
            // Each key needs a pose object of its own. Without the copy, the changes below would
            // also reach the earlier keys and the pose at rest.
            var pose = new FigurePose();
            pose.CopyFrom(before.Pose);
            before = before with { Pose = pose };
            foreach (var (what, value) in changes)
            {
                switch (what)
                {
                    case "t": before = before with { Time = value.GetSingle() }; break;
                    case "ease": before = before with { Pace = value.GetString()! }; break;
                    default: pose.Set(what, value); break;
                }
            }
            keys.Add(before);
        }
        // Closes the circle: with a duration of 1.2 and a last key at 0.9, the final 0.3 leads
        // back to the first pose, at the first key's pace. At least one key must exist.
        if (stored.Loop)
            keys.Add(keys[0] with { Time = stored.Duration });
    }

    /// <summary>This motion, for everybody who plays clips.</summary>
    public AnimationClip Clip { get; }

    /// <summary>
    /// Keys must be stored by ascending time from 0, as nothing sorts them. A looping clip needs a
    /// length above 0: with length 2, time 5 becomes 1 and -0.5 becomes 1.5.
    /// </summary>
    public void Sample(float time, FigurePose into)
    {
        var length = Clip.Length;
        time = Clip.Loops ? time - MathF.Floor(time / length) * length : Math.Clamp(time, 0, length);
        var next = 1;
        while (next < keys.Count && keys[next].Time <= time)
            next++;
        var from = keys[next - 1];
        // Past the last key both ends are the same key, so the share is 0 and its pose is held.
        var to = keys[Math.Min(next, keys.Count - 1)];
        // The pace is that of the key being approached. From 0 to 0.4 with "out", time 0.1 is a
        // quarter of the way and gives a share of 1 - 0.75 * 0.75 = 0.4375.
        var share = to.Time > from.Time ? Ease(to.Pace, (time - from.Time) / (to.Time - from.Time)) : 0;
        into.SetBetween(from.Pose, to.Pose, share);
    }

    /// <summary>
    /// Each curve leads from 0 to 1. "io" has no case of its own and, like any unknown name, takes
    /// the last one: 0.25 gives 0.125 and 0.75 gives 0.875.
    /// </summary>
    private static float Ease(string pace, float t) => pace switch
    {
        "lin" => t,
        "out" => 1 - (1 - t) * (1 - t),
        "in" => t * t,
        "snap" => 1 - MathF.Pow(1 - t, 4),
        _ => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t),
    };

    private sealed record Key(float Time, string Pace, FigurePose Pose);

    internal sealed record Stored
    {
        public float Duration { get; set; }
        public bool Loop { get; set; }
        public Moment[] Events { get; set; } = [];
        public Dictionary<string, JsonElement>[] Keys { get; set; } = [];
    }

    internal sealed record Moment(float T, string Name);
}
