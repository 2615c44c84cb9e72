namespace Scripts.GameMap.EventsGraph;

/// <summary>An object of a scene under the name by which graphs know it.</summary>
public interface IBound
{
    string Key { get; }
}
