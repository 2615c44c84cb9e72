namespace KXFrameWork.SPojo.TestCase;

public enum Country
{
    China = 0,
    USA = 1000,
    Canada = 2000,
}
