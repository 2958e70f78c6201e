/*
 * Asks the server directly through the inherited client and checks its answers about signing in
 * and the wheel. Signs, Wheel and Spin each send a new request whenever they are called, so they
 * report the state of that moment. The order of the requests matters, because each one builds on
 * what those before it have left on the server.
 */
using LocalServer.Progress;

namespace GameTests.Progress;

/// <summary>Signing in and the lucky wheel, through the protocol.</summary>
public sealed class DailyGiftTests : ProtocolTest
{
    [Fact]
    public void Seven_days_of_signing_in_bring_a_devil()
    {
        for (uint day = 1; day <= 7; day++)
        {
            // On the third morning, for example, two days are signed, today is not, and the round
            // is still the first.
            Assert.Equal((day - 1, 0u, 1u), (Signs().day, Signs().today, Signs().round));
            var signed = client.Ask<Msg_SignSignedAck>(MessageID.MSG_SIGN_SIGNED_REQ, new Msg_SignSignedReq { type = 1 });
            Assert.Equal((0u, day == 7 ? 103004u : 0u), (signed.result, signed.heroid));
            Assert.Equal(day == 7, signed.items[0].ItemID == 103004);
            Assert.Equal((day, 1u, 103004u), (Signs().day, Signs().today, Signs().heroid));
            // A second attempt on the same day is refused; the clock has to move on before the
            // next round of the loop.
            Assert.Equal((uint)MessageRetCode.MRC_SIGN_SIGNED, client.Ask<Msg_SignSignedAck>(MessageID.MSG_SIGN_SIGNED_REQ, new Msg_SignSignedReq { type = 1 }).result);
            server.Clock.Now += TimeSpan.FromDays(1);
        }
        // After seven days the week starts again at 0 in round 2, while the total goes on
        // counting.
        Assert.Equal((0u, 2u, 7u), (Signs().day, Signs().round, Signs().total));
        // Without a type the request is for the gift of a total: 7 days are reached, 14 are not.
        Assert.Equal(0u, client.Ask<Msg_SignSignedAck>(MessageID.MSG_SIGN_SIGNED_REQ, new Msg_SignSignedReq { day = 7 }).result);
        Assert.Equal((uint)MessageRetCode.MRC_SIGN_NOT_ENOUGH, client.Ask<Msg_SignSignedAck>(MessageID.MSG_SIGN_SIGNED_REQ, new Msg_SignSignedReq { day = 14 }).result);
    }

    [Fact]
    public void The_wheel_turns_as_often_as_there_are_turns()
    {
        for (uint spin = 1; spin <= 5; spin++)
            Assert.InRange(Spin().location, 1u, 6u);
        // The five turns of the day are used up; the sixth gets a refusal.
        Assert.Equal((uint)MessageRetCode.MRC_NOT_ENOUGH_TIMES, Spin().result);
        Assert.Equal(0u, client.Ask<Msg_DialSumAck>(MessageID.MSG_DIAL_SUM_REQ, new Msg_DialSumReq { times = 3 }).result);
        Assert.Equal((uint)MessageRetCode.MRC_DAIL_GETED, client.Ask<Msg_DialSumAck>(MessageID.MSG_DIAL_SUM_REQ, new Msg_DialSumReq { times = 3 }).result);
        Assert.Equal(0u, client.Ask<Msg_DialAdsAck>(MessageID.MSG_DIAL_ADS_REQ, new Msg_Request()).result);
        // The first ad has just given a turn, which the last spin uses, and a second ad must wait.
        Assert.Equal((uint)MessageRetCode.MRC_DAIL_ADS_CDTIME, client.Ask<Msg_DialAdsAck>(MessageID.MSG_DIAL_ADS_REQ, new Msg_Request()).result);
        Assert.Equal(0u, Spin().result);
    }

    [Fact]
    public void A_doubled_sector_pays_double_once_and_a_day_ends()
    {
        var announced = Wheel().doubledatas;
        Assert.Equal([2u, 5u, 8u], announced.Select(static doubling => doubling.times));
        Assert.All(announced, static doubling => Assert.InRange(doubling.location, 1u, 6u));

        // One spin is left, and every sector is due twice.
        server.Change(RoleId, static role =>
        {
            // The keys run from -2 to 9, so with 10 spins made none lies ahead. The sectors repeat
            // after six keys: -2 and 4 both give sector 1, 3 and 9 both sector 6.
            var wheel = role.Get<WheelDay>();
            (wheel.Spins, wheel.Doublings) = (10, Enumerable.Range(0, 12).ToDictionary(static times => times - 2, static times => (times % 6) + 1));
        });
        var hit = Spin();
        Assert.Equal(2, hit.doubletimes.Length);
        // Two doublings together make four times the prize, so the number divides by 4 whichever
        // sector is hit.
        Assert.Equal(0, hit.rewards[0].ItemNum % 4);
        Assert.Equal((11u, 4u), (Wheel().times, Wheel().left));
        Assert.DoesNotContain(Wheel().doubledatas, doubling => doubling.location == hit.location);
        Assert.Equal((uint)MessageRetCode.MRC_NOT_ENOUGH_TIMES, Spin().result);
    }

    private Msg_SignDataAck Signs() => client.Ask<Msg_SignDataAck>(MessageID.MSG_SIGN_DATA_REQ, new Msg_Request());

    private Msg_DialDataAck Wheel() => client.Ask<Msg_DialDataAck>(MessageID.MSG_DIAL_DATA_REQ, new Msg_Request());

    private Msg_DialTurnAck Spin() => client.Ask<Msg_DialTurnAck>(MessageID.MSG_DIAL_TURN_REQ, new Msg_Request());
}
