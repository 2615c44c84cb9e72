namespace Engine;

/// <summary>
/// Lets an object and those below it follow the curves of clips. What only some of the clips change follows those alone.
/// </summary>
internal sealed class CurvePose(SceneObject root)
{
    private readonly Dictionary<AnimationClip, (ClipCurve Curve, Slot Slot)[]> bound = [];
    private readonly Dictionary<(string Path, string Member), Slot> slots = [];
    private readonly List<Slot> touched = [];

    internal void Show(ReadOnlySpan<ClipShare> clips)
    {
        foreach (var (clip, time, weight) in clips)
        {
            if (clip.Curves.Count == 0 || weight <= 0)
                continue;
            foreach (var (curve, slot) in Bound(clip))
            {
                if (slot.Weight == 0)
                    touched.Add(slot);
                slot.Sum += curve.At(time) * weight;
                slot.Weight += weight;
            }
        }
        // Switching an object on or off may play the next clip here, inside this very loop.
        for (var i = 0; i < touched.Count; i++)
        {
            var slot = touched[i];
            var value = slot.Sum / slot.Weight;
            (slot.Sum, slot.Weight) = (0, 0);
            if (slot.Number.IsGone)
                bound.Clear();
            else
                slot.Number.Set(value);
        }
        touched.Clear();
        if (bound.Count == 0)
            slots.Clear();
    }

    private (ClipCurve, Slot)[] Bound(AnimationClip clip)
    {
        if (bound.TryGetValue(clip, out var known))
            return known;
        var found = new List<(ClipCurve, Slot)>();
        foreach (var curve in clip.Curves)
        {
            try
            {
                if (!slots.TryGetValue((curve.Path, curve.Member), out var slot))
                    slots.Add((curve.Path, curve.Member), slot = new(AnimatedNumber.Bind(root, curve.Path, curve.Member)));
                found.Add((curve, slot));
            }
            catch (InvalidDataException e)
            {
                EngineConsole.Error($"Clip {clip.Name}: {e.Message}");
            }
        }
        return bound[clip] = [.. found];
    }

    private sealed class Slot(AnimatedNumber number)
    {
        internal readonly AnimatedNumber Number = number;
        internal float Sum, Weight;
    }
}
