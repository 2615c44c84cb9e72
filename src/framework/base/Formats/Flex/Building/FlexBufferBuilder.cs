namespace MLib.FlexBuffers;

/// <summary>
/// Builds a buffer from what a callback adds:
/// <code>FlexBufferBuilder.Map(hero => { hero.Add("name", "沈青"); hero.Vector("cards", cards => cards.Add(7)); })</code>
/// </summary>
public static class FlexBufferBuilder
{
    public static byte[] Map(Action<IFlexBufferMapBuilder> map)
    {
        var buffer = new FlexBuffer();
        new FlexBufferVectorBuilder(buffer).Map(map);
        return buffer.Finish();
    }

    public static byte[] Vector(Action<IFlexBufferVectorBuilder> vector)
    {
        var buffer = new FlexBuffer();
        new FlexBufferVectorBuilder(buffer).Vector(vector);
        return buffer.Finish();
    }
}
