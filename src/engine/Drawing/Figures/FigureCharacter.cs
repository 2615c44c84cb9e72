/*
 * Holds the stored description of one person as plain data that System.Text.Json can fill, with
 * nested records for the head, the clothes, the ribbons and the carried parts. A property that the
 * JSON leaves out keeps the initial value given here, so these values are part of the data format:
 * changing one alters whoever doesn't state it. Parts, colours and clips are named by strings, and
 * nothing here checks that such names exist.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>What one person looks like, as it is stored.</summary>
internal sealed record FigureCharacter
{
    public string Name { get; set; } = "";
    public string Side { get; set; } = "";
    public bool Boss { get; set; }

    /// <summary>The whole person, its breadth, its lines, against those of others.</summary>
    public float Scale { get; set; } = 1;
    public float Width { get; set; } = 1;
    public float Line { get; set; } = 1;

    public float ArmWidth { get; set; } = 3.2f;
    public float Belly { get; set; }
    public string? Motif { get; set; }
    /// <summary>
    /// Head and Robe have no default: the serializer throws a JsonException when either is left
    /// out, even if all of its own properties could be omitted.
    /// </summary>
    public required HeadLook Head { get; set; }
    public required Clothes Robe { get; set; }
    /// <summary>
    /// Empty arrays rather than null stand for nothing here, so a loop over them needs no null
    /// check. A copy made by "with" shares the arrays and dictionaries with its source.
    /// </summary>
    public Ribbon[] Tail { get; set; } = [];
    public Ribbon[] Flag { get; set; } = [];
    public Load[] Back { get; set; } = [];
    public string? Chest { get; set; }
    public string? Shoulder { get; set; }
    public Load? Waist { get; set; }

    public string? Weapon { get; set; }
    public bool WeaponUpright { get; set; }
    public bool WeaponBehind { get; set; }
    public bool WeaponOver { get; set; }
    public float WeaponScale { get; set; } = 1;
    public string? Offhand { get; set; }
    public bool OffhandUpright { get; set; }
    public float OffhandScale { get; set; } = 1;

    /// <summary>What lies on the string of a bow.</summary>
    [JsonPropertyName("load")] public string? Arrow { get; set; }

    /// <summary>The person's own motions for common names.</summary>
    public Dictionary<string, string> Clips { get; set; } = [];
    /// <summary>
    /// Null when the person has no special way of holding things.
    /// </summary>
    public Carrying? Carry { get; set; }
    /// <summary>
    /// Has the form of the own table of FigureBones, where only lengths that differ from the common
    /// ones need an entry.
    /// </summary>
    public Dictionary<string, float> Bones { get; set; } = [];
    /// <summary>
    /// Maps names to colours written as text; FigureCreature has a table of the same form, which is
    /// mixed with the skeleton's palette.
    /// </summary>
    public Dictionary<string, string> Colors { get; set; } = [];

    internal sealed record HeadLook
    {
        public string Face { get; set; } = "m";
        public string? Eyes { get; set; }
        public string? Brows { get; set; }
        public string Nose { get; set; } = "a";
        public string? Mouth { get; set; }
        public string? Beard { get; set; }
        public string? Mask { get; set; }
        /// <summary>The mask leaves the face to be seen.</summary>
        public bool MaskOver { get; set; }
        public string[] Marks { get; set; } = [];
        public string[] BackHair { get; set; } = [];
        public string[] Hair { get; set; } = [];
    }

    internal sealed record Clothes
    {
        public string Skirt { get; set; } = "";
        public float Length { get; set; }
        /// <summary>
        /// Null means that the data states no flare, which can be told apart from a stated 0.
        /// </summary>
        public float? Flare { get; set; }
        public string Sleeve { get; set; } = "";
        public float Drape { get; set; } = 1;
        public float Waist { get; set; } = 6;
        public float Legs { get; set; } = 3.5f;
        public string Boot { get; set; } = "boot";
        public float Sash { get; set; }
        public float SashX { get; set; } = 2.2f;
        public float Scarf { get; set; }
        public string? Neck { get; set; }
        public string? Collar { get; set; }
        public Cloak? Cape { get; set; }
    }

    /// <summary>
    /// Length comes in through the constructor; by the serializer's default, a cape without one
    /// gets 0 instead of failing.
    /// </summary>
    internal sealed record Cloak(float Length);

    /// <summary>Hair or cloth that hangs, streams and waves.</summary>
    internal sealed record Ribbon
    {
        public float X { get; set; }
        public float Y { get; set; }
        /// <summary>
        /// The short names are the keys in the JSON. With them the C# properties can be renamed
        /// freely, while a property without such an attribute is bound by its own name, so renaming
        /// it also changes which key is read.
        /// </summary>
        [JsonPropertyName("len")] public float Length { get; set; }
        [JsonPropertyName("w")] public float Width { get; set; }
        /// <summary>
        /// A fixed width, not a share of Width: a ribbon with w 0.2 and no w1 has 0.3 here, more
        /// than at its start.
        /// </summary>
        [JsonPropertyName("w1")] public float EndWidth { get; set; } = 0.3f;
        [JsonPropertyName("c")] public string Color { get; set; } = "hair";
        [JsonPropertyName("c2")] public string? Color2 { get; set; }
        [JsonPropertyName("a")] public float Angle { get; set; }
        public float? Belly { get; set; }
        public float Phase { get; set; }
        public float Wave { get; set; } = 1;
        public float Wind { get; set; }
        public float Line { get; set; } = 0.8f;
    }

    /// <summary>A part that is carried.</summary>
    internal sealed record Load
    {
        public string? Part { get; set; }
        public float X { get; set; }
        public float Y { get; set; }
        [JsonPropertyName("rot")] public float Turn { get; set; }
        [JsonPropertyName("k")] public float Size { get; set; } = 1;
        /// <summary>Whether the part lies over the cape.</summary>
        public bool Over { get; set; }
    }

    /// <summary>How a bulky thing is held in common clips.</summary>
    internal sealed record Carrying(string[] Clips, Dictionary<string, JsonElement> Pose);
}
