namespace Engine;

/// <summary>What has one colour over all: pictures, texts, lights.</summary>
public interface IColored
{
    Color Color { get; set; }
}
