using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Engine;

/// <summary>What the files of a <see cref="FigureBook"/> say.</summary>
internal sealed partial class FigureData
{
    private readonly Dictionary<string, FigurePart> parts;
    private readonly Dictionary<(string, string), FigurePart?> partsOf = [];
    private readonly Dictionary<string, FigureClip> clips, creatureClips;
    private readonly Dictionary<string, FigureCreature> creatures;
    private readonly JsonObject characters;
    private readonly Dictionary<string, FigureBody> bodies = [];

    public FigureData(FigureBook book)
    {
        Skeleton = Read(book.Skeleton, Files.Default.FigureSkeleton);
        parts = Read(book.Parts, Files.Default.DictionaryStringStrokeArray).ToDictionary(part => part.Key, part => new FigurePart(part.Value));
        characters = Read(book.Characters, Files.Default.JsonObject);
        var beasts = Read(book.Creatures, Files.Default.File);
        creatures = beasts.List;

        var rest = new FigurePose();
        foreach (var (channel, value) in Skeleton.Rest)
            rest.Set(channel, value);
        clips = Motions(Read(book.Clips, Files.Default.DictionaryStringStored), rest);
        creatureClips = Motions(beasts.Clips, new() { [Channel.X] = 0, [Channel.Y] = 0, [Channel.Rot] = 0, [Channel.Swing] = 1, [Channel.Rate] = 1 });
    }

    public IEnumerable<string> Names => characters.Select(static character => character.Key).Concat(creatures.Keys);

    public FigureSkeleton Skeleton { get; }

    /// <summary>What drawings of the first person took, by their fineness: others take about as much.</summary>
    public FigurePen.Size[] Usual { get; } = new FigurePen.Size[4];

    /// <summary>What figures were drawn with that nobody sees now.</summary>
    public FigurePens Pens { get; } = new();

    public FigureClip? Clip(string name) => clips.GetValueOrDefault(name);
    public FigureClip? CreatureClip(string name) => creatureClips.GetValueOrDefault(name);

    public FigurePart? Part(string name) => parts.GetValueOrDefault(name);

    /// <summary>"eyes.round", without putting the name together each time.</summary>
    public FigurePart? Part(string group, string? name)
    {
        if (name is null)
            return null;
        if (!partsOf.TryGetValue((group, name), out var part))
            partsOf.Add((group, name), part = Part($"{group}.{name}"));
        return part;
    }

    /// <summary>What somebody looks like. All who look like him share it.</summary>
    public FigureBody Body(string id)
    {
        if (!bodies.TryGetValue(id, out var body))
            bodies.Add(id, body = Read(id));
        return body;
    }

    /// <summary>Draws somebody whom nobody sees: the first drawing takes fifty times as long as the next ones.</summary>
    public void Practise()
    {
        var painter = new Painter();
        painter.BeginPass(null, 1, 1, Color.Black);
        painter.Matrix = Matrix4x4.CreateScale(250 / FigureDrawing.Height);
        var drawing = new FigureDrawing(this, characters.First().Key) { Detail = 3 };
        drawing.Draw(painter);
        drawing.Rest();
        Body(drawing.Id).Sizes.CopyTo(Usual, 0);
    }

    private FigureBody Read(string id)
    {
        if (creatures.TryGetValue(id, out var creature))
            return new FigureBeast(this, creature);
        return new FigurePerson(this, Complete(id, []).Deserialize(Files.Default.FigureCharacter)!);
    }

    /// <summary>A character may be like another and say only what differs.</summary>
    private JsonObject Complete(string id, string[] likeHim)
    {
        if (characters[id] is not JsonObject character)
            throw new KeyNotFoundException($"Nobody called {id} is drawn");
        if (likeHim.Contains(id))
            throw new InvalidDataException($"{id} is like himself");
        var own = (JsonObject)character.DeepClone();
        if (!own.Remove("like", out var like) || like is null)
            return own;
        var whole = Complete(like.GetValue<string>(), [.. likeHim, id]);
        foreach (var (name, value) in own)
        {
            if (name == "colors" && whole[name] is JsonObject colors)
            {
                foreach (var (color, mixed) in value!.AsObject())
                    colors[color] = mixed!.DeepClone();
            }
            else
            {
                whole[name] = value?.DeepClone();
            }
        }
        return whole;
    }

    private static T Read<T>(TextAsset file, JsonTypeInfo<T> type) =>
        JsonSerializer.Deserialize(file.Bytes, type) ?? throw new InvalidDataException($"{file.Key} is empty");

    private static Dictionary<string, FigureClip> Motions(Dictionary<string, FigureClip.Stored> stored, FigurePose rest) =>
        stored.ToDictionary(motion => motion.Key, motion => new FigureClip(motion.Key, motion.Value, rest));

    [JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase, UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow)]
    [JsonSerializable(typeof(FigureSkeleton))]
    [JsonSerializable(typeof(Dictionary<string, FigurePart.Stroke[]>))]
    [JsonSerializable(typeof(Dictionary<string, FigureClip.Stored>))]
    [JsonSerializable(typeof(FigureCreature.File))]
    [JsonSerializable(typeof(FigureCharacter))]
    [JsonSerializable(typeof(JsonObject))]
    private sealed partial class Files : JsonSerializerContext;
}
