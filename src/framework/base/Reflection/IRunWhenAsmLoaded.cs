namespace MLib;

public interface IRunWhenAsmLoaded
{
    void OnAsmLoaded();
}
