# A melon in the ice house, and the tale of how it all began.

day 7 "Ice and Fire" areas=8,9 stars=10
  reward 30 Bomb=1
  reward 60 Coin=120
  reward 100 InfiniteHeart=45 Rake=2

marks
  sleeve-door-prints 20.6,6.4
  sleeve-firuz       23.6,6.1
  sleeve-niloo       19,6.6
  sleeve-toranj      19.8,5.8
  sleeve-view        21.6,6
  sleeve-toranj-2    21.4,6.3
  sleeve-dust        22.6,5.9
  sleeve-firuz-2     24.5,6.2
  ice-view           21.6,5.8
  ice-toranj         21.6,5.9
  ice-firuz          24.2,6.2
  ice-uncle          20.3,6.6
  ice-hazelnut       20.2,5.3
  ice-agha           19,6.6
  ice-dust           22.6,5.9
  ice-view-2         19.2,6.4
  parlour-view       19,5.4
  parlour-toranj     15.6,6.2
  parlour-ruler      16.9,5.6
  parlour-agha       20.8,4.4
  parlour-uncle      18.7,6.4
  parlour-nana       20.3,6.3
  parlour-sundae     16.9,5.6,2.75
  parlour-sundae-2   18.7,6.4,2.95
  parlour-sundae-3   20.3,6.3,2.25
  parlour-chips      16.9,5.6,1.6
  parlour-screw      19.6,6.5
  parlour-screw-from 18.7,6.4,2.4
  kiln-view          17.8,10.2
  kiln-toranj        15,12
  kiln-firuz         16,10.8
  kiln-mahmonir      19.4,6.8
  kiln-niloo         14.6,7.8
  kiln-harir         16.9,9.3
  kiln-harir-from    16,7.6
  kiln-cat           17.5,11
  kiln-cat-from      16.4,12
  kiln-view-2        17.2,10
  wall-view          20.8,14
  wall-toranj        18.4,14.4
  wall-hazelnut      18.4,15.9
  wall-firuz         23.6,12.2
  wall-agha          22.9,14.3
  wall-nana          16.4,15.2
  wall-confetti      20,13,1
  wall-chips         21.4,13,1
  wall-boots-tile    20,13.1,.55
  wall-sparkle       20,13.1,1
  wall-view-2        21.4,13.6
  wall-agha-2        22.5,13.7
  stars-big-star     24,13
  stars-view         23.8,12.4
  stars-toranj       22.6,14.2
  stars-firuz        23,12.2
  stars-ruler        25.2,12.2
  stars-restored     23.4,11.6
  stars-view-2       18,14
  stars-pickup       15,13
  stars-pickup-from  15,7
  stars-pickup-2     15,27
  tale-view          17.4,9.4
  tale-mahmonir      16.4,9
  tale-toranj        15.2,11.4
  tale-hazelnut      17.2,11.2
  tale-agha          20,6.6
  tale-nana          18.6,6.5
  tale-firuz         14.6,9.4
  tale-view-2        19.4,7

prop Sundae ice-cream-full at=parlour-sundae size=.55 air
prop HalfSundae ice-cream-1 at=parlour-sundae size=.55 air
prop UncleSundae ice-cream-full at=parlour-sundae-2 size=.55 pace=3 air
prop DoorPrints wet-footprints at=sleeve-door-prints ground size=1.2
prop BootsTile tile-boots at=wall-boots-tile size=1.1 air
prop BigStar star-tile-big at=stars-big-star size=1.2
prop BrokenStar star-tile-broken at=stars-big-star size=1.5
prop SmallStar star-tile-big at=stars-big-star size=.9

task 10060 "سه کلمه" "Three Words" start icon=iso-ice-house-ruined
  dark "چهار روز مانده به نوروز" "Four days to Nowruz" sudden time=2.2
    cut Wheat close
    show Footprints DoorPrints
    put firuz sleeve-firuz face=left
    put niloo sleeve-niloo face=left
    put toranj sleeve-toranj face=left
  set Wheat stage-4
    puff glitter Wheat after=.4
    sound PLANTS_RUSTLING after=.4
    wait 1.4
  camera sleeve-view close time=2.4
    hide Mist.8 Mist.9 after=1.2
    hide Footprints after=1.6
    wait 2.8
  walk toranj sleeve-toranj-2 face=right
  toranj "ردپاها می‌رسن به این در!" "The footprints end at this door!" to=firuz
  firuz "هُل بده." "Push."
  act toranj walk time=1.4
    sound METAL_RUSTLING
  firuz "محکم‌تر." "Harder."
  act toranj walk time=1
    sound DOOR_CLOSE after=.8
    puff dust sleeve-dust after=.8
    walk firuz sleeve-firuz-2 face=left as=surprised after=.8
  act toranj surprised
    hide DoorPrints
  toranj "در که باز نشد!" "But the door didn't open!"
  firuz happy "آستینم که دراومد." "My sleeve did."
  act firuz idle time=.6
  firuz "ممنون." "Thanks."
  niloo "شرح عکس: «پرحرف.»" "Caption: “Chatterbox.”" to=firuz side=left

task 10061 "درِ یخدان" "The Ice Door" stars=1 after=10060 icon=IceDome
  camera ice-view close time=1
    put toranj ice-toranj face=right
    put firuz ice-firuz face=left
    put uncle-pinwheel ice-uncle face=right
    put hazelnut ice-hazelnut face=right
    put agha-joon ice-agha face=right
  uncle-pinwheel "همه با هم! سه، دو، یک… هُل!" "All together! Three, two, one… push!" to=toranj
  act toranj walk time=2
    act uncle-pinwheel walk time=2 after=.15
    act firuz walk time=2 after=.3
    act agha-joon walk time=2 after=.45
    sound METAL_RUSTLING
    puff dust ice-dust after=1
  hazelnut "این‌جا نوشته: «بکِشید.»" "It says “Pull” here." to=uncle-pinwheel hears=surprised side=left
  wait .6
  sound DOOR_OPEN
    set IceDome restored after=.6
    puff restored ice-dust after=.6
    set Area.8 restored after=1.2
    act toranj surprised after=.6
    act uncle-pinwheel surprised after=.75
    wait 2.6
  picture close-melon
    wait 1.8
  toranj surprised "یه هندونه! یه یادداشت هم روشه!" "A watermelon! There's a note on it!" to=firuz
  toranj "«برای روزی که آشتی کنیم.»" "“For the day we make up.”"
  firuz "هر سال. تازه." "Every year. Fresh."
  picture off
    camera ice-view-2 insert time=1.2
    turn agha-joon face=left
    act agha-joon sad time=2.4

task 10062 "بستنی و فالوده" "The Parlour" stars=2 after=10061 icon=Parlour
  camera parlour-view close time=1
    put toranj parlour-toranj face=right
    put mr-ruler parlour-ruler face=right
    put agha-joon parlour-agha face=left
    put uncle-pinwheel parlour-uncle face=right
    put nana-golab parlour-nana face=left
  pick Parlour
  act toranj happy time=1.8
    act mr-ruler happy time=1.8 after=.15
    act uncle-pinwheel happy time=1.8 after=.3
    act agha-joon happy time=1.8 after=.45
    sound DRINK_GLASS
    show Sundae UncleSundae
    hide Sundae after=1.4
    show HalfSundae after=1.4
  # Two scoops at a time.
  puff glass-chips parlour-chips
    hide HalfSundae
    act mr-ruler surprised
    sound ELECTRICITY
  mr-ruler surprised "مغزم یخ زد: ۳٫۲۰ ثانیه. یکی دیگه!" "Brain freeze: 3.20 seconds. Another, please!" to=toranj
  walk Screw parlour-screw from=parlour-screw-from
  sound PING_PONG_BALL_HIT
    puff ring-sparkle parlour-screw
    wait 1
    act uncle-pinwheel surprised
  uncle-pinwheel surprised "تو بستنیم پیچ بود!" "There was a screw in my ice cream!" to=nana-golab side=left
  nana-golab happy "چه عالی! بقیهٔ بستنی رو هم نمی‌خوای؟" "Splendid! Don't you want the rest, either?"
  hide Screw
    walk UncleSundae parlour-sundae-3
    act nana-golab happy time=1.4
    act uncle-pinwheel sad time=1.4 after=.3
  agha-joon happy "از قدیم گفتن: بستنی، چایِ تابستونه!" "As the saying goes: ice cream is summer tea!" to=toranj
  puff glass-chips parlour-chips
    hide UncleSundae
    act mr-ruler surprised time=1.2
  mr-ruler happy "۳٫۱۰! دارم پیشرفت می‌کنم!" "3.10! I'm getting better!" side=left

task 10063 "کورهٔ کاشی" "The Kiln" stars=2 after=10060 icon=Kiln
  camera kiln-view close time=1
    put toranj kiln-toranj face=right
    put firuz kiln-firuz face=right
    put miss-mahmonir kiln-mahmonir face=left
    put niloo kiln-niloo face=right
  act firuz work time=2
    act toranj work time=2 after=.15
    sound MASONRY1
    puff stone-chips Kiln after=.5
    puff dust Kiln after=1.3
    set Kiln restored after=1.7
    puff restored Kiln after=1.7
  sound LIGHTER
    set Area.9 restored after=.6
    act toranj happy time=2
  toranj "چقدر صبر کنیم؟" "How long do we wait?" to=firuz
  firuz "تا گرم بشه." "Until it's warm."
  walk harir kiln-harir from=kiln-harir-from face=right through
    walk cat kiln-cat from=kiln-cat-from face=left through
    sound FIREPLACE_CRACKLE
  miss-mahmonir "حریر فقط برای گرما آمده." "Harir has come purely for the warmth." to=toranj
  camera kiln-view-2 insert time=1
    act harir snub time=2.4 then=sleep
    act cat sleep time=2.4 then=sleep
  niloo "شرح عکس: «هنوزم نگاه نکردن.»" "Caption: “Still not looking.”" to=toranj

task 10064 "دیوار کاشی" "The Tile Wall" stars=2 after=10063 icon=TileWall
  camera wall-view close time=1
    put toranj wall-toranj face=right
    put hazelnut wall-hazelnut face=right
    put firuz wall-firuz face=left
    put agha-joon wall-agha face=left
    put nana-golab wall-nana face=right
  toranj happy "هر همسایه یه کاشی!" "One tile for every neighbour!" to=hazelnut
  act firuz work time=2
    act toranj work time=2 after=.15
    act nana-golab work time=2 after=.3
    act hazelnut work time=2 after=.45
    sound MASONRY2
    puff confetti wall-confetti after=.5
    puff stone-chips wall-chips after=1.2
  pick TileWall
  act toranj happy time=1.8
    act hazelnut happy time=1.8 after=.15
    act nana-golab happy time=1.8 after=.3
    act firuz happy time=1.8 after=.45
    sound CLAPPING
  hazelnut "دوازده نفریم، سیزده تا کاشی! چرا؟" "Twelve of us, thirteen tiles! Why?" to=toranj
  show BootsTile
    puff ring-sparkle wall-sparkle
    sound DRINK_GLASS
    act toranj surprised
  toranj surprised "این چکمهٔ زرده! کی کشیده؟" "Yellow boots! Who painted this one?" to=agha-joon
  camera wall-view-2 insert time=2
    walk agha-joon wall-agha-2 face=left
    sound DESIRE hush
  act agha-joon sad time=2
  bubble agha-joon "…هنوزم چپ‌دسته." "…Still left-handed."
  hide BootsTile

task 10065 "ستاره‌های کج" "Crooked Stars" stars=2 halves after=10063 icon=star-tile-big
  half
    camera stars-view close time=1
      put toranj stars-toranj face=right
      put firuz stars-firuz face=right
      put mr-ruler stars-ruler face=left
    toranj happy "ستارهٔ نو برای حوض؟ فقط یه کار کوچیکه!" "A new fountain star? Just one small job!" to=firuz
    act firuz work time=2
      sound MASONRY1
      puff dust stars-big-star after=1.2
      show BigStar after=1.5
    act mr-ruler work time=1.6
    mr-ruler "۲٫۰۰ سانت بزرگه." "2.00 centimetres too big." to=firuz
    firuz "گِل ذوق کرد." "Clay got excited." side=left
    hide BigStar
      puff dust Workshop
      sound HAMMER_IMPACT
      set Workshop restored after=.6
      puff restored stars-restored after=.6
      act toranj happy time=2 after=.7
      act firuz happy time=2 after=.85
    toranj happy "پس می‌شه تابلوی کارگاه!" "Then it's the sign for your workshop!" to=firuz
  half
    camera stars-view close time=1
      put toranj stars-toranj face=right
      put firuz stars-firuz face=right
      put mr-ruler stars-ruler face=left
    act firuz work time=1.6
      sound MASONRY2
      puff dust stars-big-star after=.9
      show SmallStar after=1.2
    act mr-ruler work time=1.2
    mr-ruler "این یکی ۱٫۵۰ سانت کوچیکه…" "This one's 1.50 centimetres too small…" to=firuz
    sound BREAKING
      hide SmallStar
      show BrokenStar
      puff pot-shards stars-big-star
      act firuz surprised
      act toranj surprised after=.15
      act mr-ruler surprised after=.3
    mr-ruler sad "…و حالا دو تاست." "…And now there are two."
    toranj sad "چرا هیچ‌کدوم جور نمی‌شه؟" "Why won't any of them fit?" to=firuz
    firuz "قدیمیش رو می‌خواد." "Needs the old."
    # The pickup sells whatever is left over.
    camera stars-view-2 mid time=1.2
      hide BrokenStar after=1
      walk Pickup stars-pickup from=stars-pickup-from
      sound OLD_CAR_START
    bubble Pickup "ستارهٔ کج! ستارهٔ شیرین!" "Crooked stars! Sweet crooked stars!"
      act Pickup talk time=2.6
    walk Pickup stars-pickup-2

task 10066 "قصهٔ هندوانه" "The Watermelon Tale" stars=1 finish icon=iso-kiln
  dark "شب چهارشنبه‌سوری، کنار کوره" "Night, by the kiln" time=.8
    show Night
    cut tale-view close
    put miss-mahmonir tale-mahmonir face=right
    put toranj tale-toranj face=right
    put hazelnut tale-hazelnut face=right
    put agha-joon tale-agha face=left
    put nana-golab tale-nana face=left
    put firuz tale-firuz face=right
  sound FIREPLACE_CRACKLE hush
    act miss-mahmonir work time=1.5
  miss-mahmonir "شب یلدا بود. دو دوست، یک هندوانه." "Yalda, the longest night: two friends, one watermelon." to=hazelnut
  picture close-melon
    wait .8
  miss-mahmonir "اولی گفت: گُلش مال تو!" "The first said: the heart is yours!"
  miss-mahmonir "دومی گفت: محال است! مال تو!" "The second said: out of the question!"
  hazelnut "آخرش کی خوردش؟" "So who ate it?" to=miss-mahmonir side=left
  picture off
    wait .7
  miss-mahmonir sad "…فرش." "…The carpet."
  toranj "خب، بعدش آشتی کردن؟" "And then they made up?"
  miss-mahmonir "هنوز دارند تعارف می‌کنند." "They are still being polite."
  camera tale-view-2 insert time=2
    act agha-joon sad time=2.2
    act nana-golab sad time=2.2 after=.15
    turn agha-joon face=right
  toranj sad "آقاجون… چایت سرد شد." "Agha Joon… your tea's gone cold." to=agha-joon hears=sad
  dark stays time=.2
    hide Night
