/*
 * Tests an integer against zero, with two methods giving opposite answers.
 */
namespace MLib;

public static class MW
{
    public static bool NotZero(int x) => x != 0;
    public static bool IsZero(int x) => x == 0;
}
