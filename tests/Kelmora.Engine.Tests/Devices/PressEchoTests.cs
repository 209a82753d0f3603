/*
 * Feeds one series of mouse and pointer reports to PressEcho.IsEcho and compares each answer with
 * the table. IsEcho is static and its answer depends on the reports before it, so the rows must
 * stay in this order.
 */
using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Tests.Devices;

public unsafe class PressEchoTests
{
    [Fact]
    public void A_press_that_the_pointer_reports_after_its_end_is_dropped_and_no_other()
    {
        const int press = 4;
        const int release = 5;
        const int pointer = 2;
        const int mouse = 10;
        (int Kind, int Device, uint Time, bool IsEcho)[] reports =
        [
            // A short click, and a longer one.
            (press, mouse, 5000, false), (release, mouse, 5001, false), (press, pointer, 5000, true), (release, pointer, 5001, false),
            (press, mouse, 5061, false), (press, pointer, 5061, false), (release, mouse, 5121, false), (release, pointer, 5121, false),
            // A double click that the system reports late, with one time for all of it.
            (press, mouse, 6000, false), (release, mouse, 6000, false), (press, mouse, 6000, false), (release, mouse, 6000, false),
            (press, pointer, 6000, true), (release, pointer, 6000, false), (press, pointer, 6000, true), (release, pointer, 6000, false),
        ];
        foreach (var (kind, device, time, isEcho) in reports)
        {
            // The report lives on the stack, so its address holds only within this pass of the
            // loop.
            var content = new PressEcho.Report { Device = device, Source = mouse, Time = time };
            Assert.Equal(isEcho, PressEcho.IsEcho(new() { Type = 35, Kind = kind, Content = &content }));
        }
    }
}
