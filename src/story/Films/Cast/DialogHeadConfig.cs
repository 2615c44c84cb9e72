namespace ZiruZudidu;

public sealed class DialogHeadConfig
{
    public string Name = "";
    public Sprite? Head;
}
