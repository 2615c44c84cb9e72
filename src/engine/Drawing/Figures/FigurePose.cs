using System.Text.Json;

namespace Engine;

/// <summary>How a figure holds itself. A channel that nobody set is no number.</summary>
internal sealed class FigurePose
{
    public static readonly int Channels = Enum.GetValues<Channel>().Length;

    private readonly float[] values = new float[Channels];

    public FigurePose() => Array.Fill(values, float.NaN);

    public string Face { get; set; } = "calm";
    public string Mouth { get; set; } = "rest";

    /// <summary>Seconds, for what waves by itself.</summary>
    public float Time { get; set; }

    public float this[Channel channel]
    {
        get => float.IsNaN(values[(int)channel]) ? 0 : values[(int)channel];
        set => values[(int)channel] = value;
    }

    /// <summary>How high above the ground the point lies that everything turns around.</summary>
    public float Pivot => float.IsNaN(values[(int)Channel.Pivot]) ? 40 : values[(int)Channel.Pivot];

    /// <summary>Sets a channel, the face or the mouth by the name that files use.</summary>
    public void Set(string name, JsonElement value)
    {
        switch (name)
        {
            case "face": Face = value.GetString()!; break;
            case "mouth": Mouth = value.GetString()!; break;
            default: this[Enum.Parse<Channel>(name, ignoreCase: true)] = value.GetSingle(); break;
        }
    }

    public void CopyFrom(FigurePose other)
    {
        other.values.CopyTo(values, 0);
        (Face, Mouth, Time) = (other.Face, other.Mouth, other.Time);
    }

    /// <summary>Takes over what another one says, where it says anything.</summary>
    public void Take(FigurePose other)
    {
        for (var i = 0; i < values.Length; i++)
            values[i] = float.IsNaN(other.values[i]) ? values[i] : other.values[i];
        Face = other.Face.Length > 0 ? other.Face : Face;
        Mouth = other.Mouth.Length > 0 ? other.Mouth : Mouth;
    }

    /// <summary>Goes part of the way to another pose; words change in the middle of it.</summary>
    public void Blend(FigurePose to, float share)
    {
        (values[(int)Channel.Pivot], to.values[(int)Channel.Pivot]) = (Pivot, to.Pivot);
        var words = share < 0.5f ? (Face, Mouth) : (to.Face, to.Mouth);
        SetBetween(this, to, share);
        (Face, Mouth) = words;
    }

    /// <summary>Between two keys of a clip: words wait for the second key.</summary>
    public void SetBetween(FigurePose from, FigurePose to, float share)
    {
        for (var i = 0; i < values.Length; i++)
            values[i] = float.IsNaN(to.values[i]) ? from.values[i] : from.values[i] + (to.values[i] - from.values[i]) * share;
        (Face, Mouth) = (from.Face, from.Mouth);
    }
}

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
