namespace Engine.Tests.Content;

public sealed class AssetFileTests
{
    [Fact]
    public void One_file_serves_several_kinds_and_makes_each_once()
    {
        var picture = new AssetFile("Assets/Icons/dot.png", Convert.FromBase64String(
            "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg=="));
        var sprite = picture.As<Sprite>();
        Assert.Same(sprite.Texture, picture.As<Texture>());
        Assert.Same(sprite, picture.As<Sprite>());
        Assert.Equal(("dot", "Assets/Icons/dot.png"), (sprite.Name, sprite.Key));
        Assert.Throws<InvalidDataException>(() => picture.As<TextAsset>());
    }

    [Fact]
    public void Text_files_lose_their_byte_order_mark()
    {
        var text = new AssetFile("Assets/names.txt", [0xEF, 0xBB, 0xBF, .. "青岚谷"u8]).As<TextAsset>();
        Assert.Equal("青岚谷", text.Text);
        Assert.Equal(12, text.Bytes.Length);
    }
}
