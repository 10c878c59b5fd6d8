# Pigeons move house, and two letters arrive thirty years late.

day 8 "Late Letters" areas=10 stars=13
  reward 30 Pinwheel=1
  reward 60 InfiniteHeart=30
  reward 100 Coin=250 Bomb=2

marks
  stamp-toranj             -1.8,19
  stamp-view               -1.4,17.6
  stamp-stamp              -.6,16.8
  stamp-stamp-from         2,14.6
  stamp-feathers           -2,17.2,1.2
  nest-nest                -1,18
  nest-chick               -3.4,20.4,.25
  nest-view                -1.2,17.8
  nest-toranj              -2,19.2
  nest-hazelnut            .6,17.6
  nest-stamp               -1.4,16.2
  nest-feathers            -2,17.2,1.2
  nest-stamp-2             3,14.8
  nest-view-2              -3,20.2
  nest-toranj-2            -3.4,21.6
  nest-nest-2              -3.4,20.4
  nest-hazelnut-2          -2,19.6
  nest-shell               -3.4,20.4,.2
  tower-hat-pigeon1        -1.3,18.9,1.95
  tower-hat-pigeon2        -3.9,22.2,1.75
  tower-hat-pigeon3        -3.5,19.2,2.3
  tower-hat-pigeon4        -.2,21.4,1.7
  tower-curl-pigeon        -1.9,22.4,1.45
  tower-flying-pigeon      -5,19.6,4
  tower-view               -2.5,20.7
  tower-toranj             -3.9,22.2
  tower-uncle              -3.5,19.2
  tower-hazelnut           -1.9,22.4
  tower-ruler              -1.3,18.9
  tower-nana               -.2,21.4
  tower-chips              -5.5,19.6,2
  tower-feathers           -5.5,19.6,3.6
  tower-feathers-2         -2.6,20.6,2.4
  tower-view-2             -2,20.8
  tower-screw              .6,21
  tower-screw-from         .6,21,2.6
  postbox-view             -1.4,17.6
  postbox-toranj           -2,19.2
  postbox-stamp            -.6,16.6
  postbox-stamp-from       2,14.6
  postbox-letters          -.6,16.6,2.3
  postbox-puff             -.6,16.6,2.6
  postbox-sparkle          -.6,16.6,1.2
  bicycle-rocket-bike      -.6,19.4
  bicycle-rider            -.6,19.3,.35
  bicycle-view             -1.4,19.4
  bicycle-toranj           -2.4,21.6
  bicycle-uncle            -3.2,18.4
  bicycle-stamp            -.4,18.2
  bicycle-sparkle          -.6,19.4,.5
  bicycle-rocket-bike-2    -.6,29
  bicycle-rider-2          -.6,28.9,.35
  bicycle-rocket-bike-from -.6,9
  bicycle-rider-from       -.6,8.9,.35
  bicycle-stamp-2          0,18.8
  bicycle-screw            -.6,20.4
  bicycle-screw-from       -.6,20.4,2.6
  senjed-view              -2.8,24
  senjed-toranj            -3.1,26.8
  senjed-ruler             -1.6,22.9
  senjed-hazelnut          -.4,24.4
  senjed-dog               -4.6,22.8
  senjed-dog-2             -3.3,24.1
  senjed-earth             -3.9,24
  senjed-earth-2           -2.9,24
  senjed-view-2            -3,23.8
  senjed-mahmonir          -1.8,23
  senjed-held-senjed       -3.1,26.8,2.5
  senjed-cat               -2.7,25.3
  senjed-cat-from          -2.2,26.9
  senjed-harir             -1.6,24.5
  senjed-harir-from        .4,24.4
  letters-view             4.6,1.6
  letters-agha             5.3,.9
  letters-toranj           3.2,2.8
  letters-cat              2.6,-.9
  letters-nana             6.2,-.7
  letters-nana-from        7.4,-.7
  letters-stars            5.3,.9,1.8

prop Nest nest at=nest-nest size=1.4 pace=1.5
prop Chick duckling at=nest-chick size=1.1 depth=.3
prop HatPigeon1 pigeon at=tower-hat-pigeon1 air
prop HatPigeon2 pigeon at=tower-hat-pigeon2 air
prop HatPigeon3 pigeon at=tower-hat-pigeon3 air
prop HatPigeon4 pigeon at=tower-hat-pigeon4 air
prop CurlPigeon pigeon at=tower-curl-pigeon air
prop FlyingPigeon pigeon-flying at=tower-flying-pigeon air pace=5
prop Letters old-letters at=postbox-letters size=1.2 air
prop RocketBike bicycle at=bicycle-rocket-bike pace=7 air
prop Rider mr-stamp at=bicycle-rider size=.27 pace=7 air flip
prop LongHole long-hole at=Oleaster ground
prop HeldSenjed seven-senjed at=senjed-held-senjed size=1.7 air

task 10070 "آقای تمبری" "Mr. Stamp" start icon=iso-postbox-ruined
  dark "سه روز مانده به نوروز" "Three days to Nowruz" sudden time=2.2
    cut Potato close
    show Footprints
    put toranj stamp-toranj face=right
  set Potato plant
    puff glitter Potato after=.4
    sound PLANTS_RUSTLING after=.4
    wait 1.4
  camera stamp-view close time=2.2
    hide Mist.10 after=1
    hide Footprints after=1.6
    wait 2.6
  walk mr-stamp stamp-stamp from=stamp-stamp-from face=left
    puff dust stamp-stamp after=1.2
  mr-stamp "ببخشید، دیر شد! کارت عید از مامانت!" "Sorry I'm late! New Year card from your mum!" to=toranj
  toranj surprised "این که مال پارساله!" "But this is last year's!"
  mr-stamp sad "گفتم که: ببخشید!" "I did say sorry!"
  toranj happy "نوشته: «غذا خوردی؟»" "It says: “Have you eaten?”"
  bubble Postbox "بغ‌بغو!" "Coo!" time=1.6
    puff feathers stamp-feathers
    sound BIRD_FLAPPING
    act toranj surprised after=.3
    act mr-stamp surprised after=.45
  toranj surprised "صندوقتون بغ‌بغو کرد!" "Your postbox just cooed!"
  mr-stamp happy "حتماً پست هواییه!" "That'll be the airmail!"

task 10071 "لانه در صندوق" "The Nest in the Box" stars=1 after=10070 icon=nest
  camera nest-view close time=1
    put toranj nest-toranj face=right
    put hazelnut nest-hazelnut face=left
    put mr-stamp nest-stamp face=left
  act toranj work time=1.2
    puff feathers nest-feathers after=.5
    show Nest after=.8
    sound PLANTS_RUSTLING
  toranj "سه تا تخم کبوتر! یواش ببریمشون توی برج." "Three eggs! Softly now, to the tower." to=mr-stamp
  mr-stamp "منم صندوق رو می‌برم تعمیر. ببخشید!" "And I'll get the box mended. Sorry!"
  hide Postbox
    puff dust Postbox
    sound METAL_RUSTLING
    walk mr-stamp nest-stamp-2
  hide mr-stamp
    camera nest-view-2 close time=1.6
    walk toranj nest-toranj-2 face=right
    walk Nest nest-nest-2
    walk hazelnut nest-hazelnut-2 face=left after=.3
  bubble hazelnut "هیک!" "Hic!" time=1.2
    act hazelnut surprised time=1.2
  bubble toranj "هیسسس!" "Shhh!" time=1.4
    act toranj fear time=1.4
  hazelnut sad "دست خودم… هیک! …نیست!" "I can't… hic! …help it!" to=toranj
  puff shell nest-shell
    show Chick
    sound BIRD_CHIRPING
    zoom insert time=.6
    act toranj surprised
    act hazelnut surprised after=.15
    wait 2.2
  toranj happy "جوجه دراومد! سکسکه‌ت بازش کرد!" "It's hatched! You hiccuped it open!"

task 10072 "برج کبوتر" "The Pigeon Tower" stars=3 after=10071 icon=Tower
  camera tower-view mid time=1
    put toranj tower-toranj face=right
    put uncle-pinwheel tower-uncle face=left
    put hazelnut tower-hazelnut face=right
    put mr-ruler tower-ruler face=left
    put nana-golab tower-nana face=left
  act uncle-pinwheel work time=2
    sound MASONRY2
    puff dust Tower after=.5
    puff stone-chips tower-chips after=1.2
  uncle-pinwheel happy "صد تا اتاق، همه با منظرهٔ حوض!" "A hundred rooms, all with a fountain view!" to=toranj
  pick Tower
    hide Nest Chick
  set Area.10 restored
    show Pigeon
    sound BIRD_FLAPPING2
    puff feathers tower-feathers
    puff feathers tower-feathers-2 after=.8
    wait 2.4
  # The tower has had its moment: now the hats.
  camera tower-view-2 close time=1.4
    sound BIRD_FLAPPING
    show HatPigeon1 HatPigeon2 after=.8
    show HatPigeon3 HatPigeon4 after=1.2
    wait 2.2
  mr-ruler "۱٫۰۰ کبوتر روی هر کلاه." "1.00 pigeon on every hat." to=hazelnut side=left
  hazelnut sad "من که کلاه ندارم…" "But I haven't got a hat…"
  walk FlyingPigeon tower-curl-pigeon
    sound BIRD_FLAPPING
  hide FlyingPigeon
    show CurlPigeon
    puff feathers tower-curl-pigeon
    wait 1.2
  toranj happy "نشست تو موهات! فکر کرد لونه‌ست!" "It's in your curls! It thinks they're a nest!" hears=happy
  walk Screw tower-screw from=tower-screw-from
  sound PING_PONG_BALL_HIT
    puff ring-sparkle tower-screw
    wait 1
  nana-golab happy "این یکی برام پیچ آورده!" "Mine has brought me a screw!"
  hide Screw HatPigeon1 HatPigeon2 HatPigeon3 HatPigeon4 CurlPigeon
    puff feathers tower-feathers-2
    sound BIRD_FLAPPING2
    act toranj happy time=1.2
    act hazelnut happy time=1.2 after=.15

task 10073 "صندوق پست" "The Postbox" stars=2 after=10071 icon=Postbox
  camera postbox-view close time=1
    put toranj postbox-toranj face=right
    walk mr-stamp postbox-stamp from=postbox-stamp-from face=left
  mr-stamp happy "ببخشید، دیر شد! صندوق درست شد!" "Sorry I'm late! The postbox is mended!" to=toranj
  pick Postbox
  act toranj happy time=1.6
    act mr-stamp happy time=1.6 after=.15
    sound DOOR_BELL
  act mr-stamp work time=1.6
    show Letters after=.8
    puff puff postbox-puff after=.8
  mr-stamp "زیر لونه دو تا نامه چسبیده بود." "There were two letters stuck under the nest."
  puff ring-sparkle postbox-sparkle
    act toranj surprised
    sound DESIRE hush
  toranj surprised "پشت به پشت… از سی سال پیش!" "Back to back… for thirty years!"
  mr-stamp surprised "من تازه به دنیا اومده بودم!" "I'd only just been born!"
  act mr-stamp idle time=.7
  mr-stamp sad "…ولی ببخشید." "…But I'm sorry."
  hide Letters

task 10074 "دوچرخهٔ موشکی" "The Rocket Bicycle" stars=1 after=10070 icon=bicycle
  camera bicycle-view close time=1
    put toranj bicycle-toranj face=right
    put uncle-pinwheel bicycle-uncle face=right
    put mr-stamp bicycle-stamp face=left
    show RocketBike
  act uncle-pinwheel work time=1.6
    sound CAR_REPAIR
    puff ring-sparkle bicycle-sparkle after=.8
  uncle-pinwheel happy "دیگه دیر نمی‌رسی! سه، دو، یک…" "You'll never be late again! Three, two, one…" to=mr-stamp
  hide mr-stamp
    puff rocket-launch bicycle-rocket-bike
    puff soot bicycle-rocket-bike
    sound FIRE_WORKS
    walk RocketBike bicycle-rocket-bike-2
    walk Rider bicycle-rider-2 as=surprised
    act toranj surprised
    act uncle-pinwheel surprised after=.15
  # He is back from the other side before the smoke has cleared.
  walk RocketBike bicycle-rocket-bike from=bicycle-rocket-bike-from
    walk Rider bicycle-rider from=bicycle-rider-from as=happy
    sound METAL_RUSTLING after=.8
  hide RocketBike Rider
    show Bicycle
    puff restored Bicycle
    put mr-stamp bicycle-stamp-2 face=left
    act mr-stamp happy time=1.8
    turn toranj face=right
  mr-stamp happy "ببخشید، زود شد!" "Sorry I'm early!" to=toranj
  toranj surprised "تاریخ این نامه فرداست!" "This letter has tomorrow's date on it!"
  mr-stamp "بله. لطفاً امشب بنویسیدش." "Quite. Please write it tonight."
  walk Screw bicycle-screw from=bicycle-screw-from
  sound PING_PONG_BALL_HIT
    puff ring-sparkle bicycle-screw
    wait 1
    act uncle-pinwheel happy time=1
  uncle-pinwheel happy "پیچش هم الان رسید!" "And here comes its screw!" to=toranj
  hide Screw

task 10075 "درخت سنجد" "The Oleaster" stars=4 halves after=10072 icon=seven-senjed
  half
    camera senjed-view close time=1
      put toranj senjed-toranj face=right
      put mr-ruler senjed-ruler face=left
      put hazelnut senjed-hazelnut face=left
      put barbari senjed-dog face=right through
    act mr-ruler work time=1.4
    mr-ruler "گودال: گرد، ۱٫۰۰ متر." "One hole: round, 1.00 metre." to=hazelnut
    walk barbari senjed-dog-2 face=right through
    act barbari work time=2.2
      sound BIL_ZADAN
      puff earth Oleaster after=.4
      puff earth senjed-earth after=.8
      puff earth senjed-earth-2 after=1.3
      puff dust Oleaster after=1.6
      hide Oleaster after=1.9
      show LongHole after=1.9
    act barbari happy time=1.8
      sound DOG_BARK_SOUND
      act mr-ruler surprised after=.2
    mr-ruler surprised "چرا ۲٫۱۰ متر شد؟ اونم دراز؟" "Why is it 2.10 metres? And long?"
    hazelnut happy "سنگک اندازهٔ خودش کنده!" "Sangak dug it in his own size!" side=left
      act barbari sleep time=1 then=sleep
  half
    camera senjed-view-2 3.2 time=1
      put toranj senjed-toranj face=right
      put miss-mahmonir senjed-mahmonir face=left
    act toranj work time=2
      sound BIL_ZADAN
      puff earth Oleaster after=.5
      hide LongHole after=1.6
      set Oleaster restored after=1.6
      puff restored Oleaster after=1.6
    # Somebody always tries a new tree at once. Two of them, back to back.
    act toranj happy time=1.8
      act miss-mahmonir happy time=1.8 after=.15
      walk cat senjed-cat from=senjed-cat-from face=left
      walk harir senjed-harir from=senjed-harir-from face=right
      sound BIRD_CHIRPING
    miss-mahmonir happy "این هم مزدت، عزیزم: یک شیشه سنجد." "Your wages, dear: a jar of dried senjed." to=toranj
    show HeldSenjed
      puff stars senjed-held-senjed
      sound DESIRE
      act toranj victory time=1.8
    toranj "پنج تا سین! سنجد نشونهٔ چیه؟" "Five S-things! What does senjed stand for?"
    miss-mahmonir "عشق." "Love."
    toranj "چند از بیست؟" "And out of twenty?"
    hide HeldSenjed
      show Seven.senjed
    act miss-mahmonir work time=1.4
      turn cat face=right
      act harir snub time=1.4
    miss-mahmonir "نوزده. آدم همیشه یک چیزی یادش می‌رود." "Nineteen. One always forgets something."

task 10076 "دو نامه" "Two Letters" stars=2 finish icon=iso-postbox-red
  dark "غروب همان روز" "That evening" time=.8
    show Dusk
    cut letters-view close
    put agha-joon letters-agha face=left
    put toranj letters-toranj face=right
    put cat letters-cat face=left
  toranj "آقاجون، یه نامه داری." "Agha Joon, there's a letter for you." to=agha-joon
  agha-joon "نامه؟ …اول یه چای؟" "A letter? …Tea first?"
  toranj "چای صبر می‌کنه." "The tea can wait."
  picture close-letters
    sound SANTUR
    wait 2
  agha-joon sad "«ببخش. گُلش مال تو بود. بیا چای.»" "“Sorry. The heart was yours. Come for tea.”"
  toranj surprised "اون یکی هم… با خط خودته!" "There's another stuck to it… in your writing!"
  toranj "«ببخش. گُلش مال تو بود. بیا چای.»" "“Sorry. The heart was yours. Come for tea.”"
  picture off
    act agha-joon sad time=2.4
  agha-joon sad "سی سال فکر می‌کردم جواب نداده." "Thirty years I thought he never answered."
  walk nana-golab letters-nana from=letters-nana-from face=left
  nana-golab "کلاه خوبه‌ت رو بیارم؟" "Shall I fetch your good cap?" to=agha-joon side=left
  act agha-joon idle time=1
  agha-joon happy "…بیار." "…Please."
  set agha-joon visit
    puff stars letters-stars after=.4
    act toranj happy time=2 after=.4
    act nana-golab happy time=2 after=.55
  dark stays time=.2
    hide Dusk
